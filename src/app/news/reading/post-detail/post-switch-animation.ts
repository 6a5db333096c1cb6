/** Where a post comes from and where it goes when another one takes its place. */
export interface SwitchAnimation {
  readonly enterFrom: string;
  readonly leaveFrom: string;
  readonly leaveTo: string;
  readonly easing: string;
}

/** How far the thumb has dragged the posts already. */
const RELEASED = 'var(--released, 0px)';

function sideways(from: string, to: string): SwitchAnimation {
  return {
    enterFrom: `translateX(calc(${from} + ${RELEASED}))`,
    leaveFrom: `translateX(${RELEASED})`,
    leaveTo: `translateX(${to})`,
    // Takes over the speed of the thumb.
    easing: 'ease-out',
  };
}

export const PostSwitchAnimationParams = {
  initial: {
    enterFrom: 'translateY(100%)',
    leaveFrom: 'translateY(0)',
    leaveTo: 'translateY(100%)',
    easing: 'ease-in-out',
  },
  next: sideways('-100%', '100%'),
  prev: sideways('100%', '-100%'),
} satisfies Record<string, SwitchAnimation>;
