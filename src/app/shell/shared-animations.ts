/** The style classes of one animation, for `[animate.enter]` and `[animate.leave]`. */
export interface SharedAnimation {
  readonly enter: string;
  readonly leave: string;
}

function animation(name: string): SharedAnimation {
  return { enter: `${name}-enter`, leave: `${name}-leave` };
}

/** The animations that all parts of the app share; their motion stands in the global styles. */
export const SharedAnimations = {
  fadeInOut: animation('fade-in-out'),
  fadeInOutSpinner: animation('fade-in-out-spinner'),
  fadeInOutDelayed: animation('fade-in-out-delayed'),
  fromToTopTranslate: animation('from-to-top'),
  fromToBottomTranslate: animation('from-to-bottom'),
  fromToRightTranslate: animation('from-to-right'),
  enterLeaveMenu: animation('enter-leave-menu'),
  editButtonAnimation: animation('edit-button'),
} as const;
