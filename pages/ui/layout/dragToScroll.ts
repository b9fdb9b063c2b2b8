import { scrollBehavior } from './scrollBehavior.ts';

/** Below this a hand only trembled. */
const threshold = 6;
/** How long a thrown lane would go on, in milliseconds. */
const momentum = 260;

/** Lets people pull a lane with the mouse, as fingers do by themselves. What was pulled hasn't been pressed. */
export function dragToScroll(view: HTMLElement): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  let hasMoved = false;

  function begin({ button, pointerType, clientX: startX }: PointerEvent): void {
    hasMoved = false;
    if (button !== 0 || pointerType === 'touch') return;
    const from = view.scrollLeft;
    const pulling = new AbortController();
    const options = { signal: AbortSignal.any([signal, pulling.signal]) };
    let last = { x: startX, time: performance.now() };
    let speed = 0;

    function move({ clientX: x }: PointerEvent): void {
      if (!hasMoved && Math.abs(x - startX) < threshold) return;
      hasMoved = true;
      view.dataset.dragging = 'true';
      const time = performance.now();
      speed = (x - last.x) / Math.max(1, time - last.time);
      last = { x, time };
      view.scrollLeft = from - (x - startX);
    }
    function end(): void {
      pulling.abort();
      delete view.dataset.dragging;
      if (!hasMoved) return;
      view.scrollBy({ left: -speed * momentum, behavior: scrollBehavior() });
      // Only a click that follows at once comes from the pulling. Let go beside the lane, there is none.
      setTimeout(() => {
        hasMoved = false;
      });
    }
    window.addEventListener('pointermove', move, options);
    window.addEventListener('pointerup', end, options);
    window.addEventListener('pointercancel', end, options);
  }

  function swallow(event: MouseEvent): void {
    if (!hasMoved) return;
    event.preventDefault();
    event.stopPropagation();
  }
  view.addEventListener('pointerdown', begin, { signal });
  view.addEventListener('click', swallow, { signal, capture: true });
  // Pictures and links would else be carried away.
  view.addEventListener('dragstart', event => event.preventDefault(), { signal });
  return () => listening.abort();
}
