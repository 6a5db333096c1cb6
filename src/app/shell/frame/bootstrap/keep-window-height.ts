const LANDSCAPE_RATIO = 0.6;
const PORTRAIT_RATIO = 1.5;

/**
 * Keeps the frame as high as the upright screen while the keyboard of an Android phone makes the
 * window smaller, so that the pages don't fold up under it.
 */
export function keepWindowHeight(frame: HTMLElement): void {
  let portraitHeight: number | null = null;
  const update = () => {
    const { innerHeight, innerWidth } = window;
    const ratio = innerHeight / innerWidth;
    if (ratio > 1) {
      if (portraitHeight === null || ratio > PORTRAIT_RATIO) {
        portraitHeight = innerHeight;
      }
      frame.style.minHeight = `${portraitHeight}px`;
    } else if (ratio < LANDSCAPE_RATIO) {
      frame.style.minHeight = 'auto';
    }
  };
  update();
  window.addEventListener('resize', update);
}
