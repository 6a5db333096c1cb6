/** Two taps within this time, in milliseconds, are one to the user. */
const PAUSE = 500;
/** Pixels between them. */
const REACH = 30;
/** What is written in, ticked or switched. A label's tap reaches its field as a second one. */
const FIELDS =
  'label, input, select, textarea, [contenteditable], [role=checkbox], [role=radio], [role=switch], [aria-pressed]';
/** What else is made to be tapped again quickly, or holds such controls. */
const QUICK_CONTROLS = '[data-quick-taps]';

/**
 * Drops the second tap of a double tap: by then, something else may have come under the finger, such as
 * the answer to a question. Keys and clicks of the code's own pass.
 */
export function dropSecondTaps(): void {
  let isFinger = false;
  let last: MouseEvent | undefined;
  const notePointer = ({ pointerType }: PointerEvent) => (isFinger = pointerType !== 'mouse');
  const check = (event: MouseEvent) => {
    if (!event.isTrusted || !event.detail) {
      return;
    }
    const isSecond = !!last && (isFinger ? isNear(last, event) : event.detail > 1);
    if (last && isSecond && !isMeant(last.target as Element, event.target as Element)) {
      event.preventDefault();
      event.stopImmediatePropagation();
    }
    last = event;
  };
  document.addEventListener('pointerdown', notePointer, { capture: true, passive: true });
  document.addEventListener('click', check, { capture: true });
}

function isNear(first: MouseEvent, second: MouseEvent): boolean {
  const distance = Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY);
  return second.timeStamp - first.timeStamp < PAUSE && distance < REACH;
}

function isMeant(first: Element, second: Element): boolean {
  const quickControl = second.closest(QUICK_CONTROLS);
  return (
    (!!quickControl && quickControl === first.closest(QUICK_CONTROLS)) ||
    (!!first.closest(FIELDS) && !!second.closest(FIELDS) && !isChosenAgain(first, second))
  );
}

/** A second tap on the same radio button would clear the choice, which nobody means so quickly. */
function isChosenAgain(first: Element, second: Element): boolean {
  const choice = second.closest('[role=radio]');
  return !!choice && choice === first.closest('[role=radio]');
}
