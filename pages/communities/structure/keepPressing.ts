/** A hand is never quite still. */
const tremor = 4;
let release = () => {};

/**
 * What was moved slips away from under the pointer. Until that moves as well, it goes on pressing the same button, and
 * nothing else answers to it.
 */
export function keepPressing(button: HTMLElement, { clientX, clientY }: Pick<MouseEvent, 'clientX' | 'clientY'>): void {
  release();
  const held = new AbortController();
  const { style } = document.body;
  const listen = <Name extends keyof WindowEventMap>(name: Name, hear: (event: WindowEventMap[Name]) => void) =>
    window.addEventListener(name, hear, { capture: true, signal: held.signal });
  const followPointer = (event: PointerEvent) => {
    if (Math.hypot(event.clientX - clientX, event.clientY - clientY) > tremor) release();
    else event.stopPropagation();
  };
  release = () => {
    held.abort();
    style.pointerEvents = '';
    delete button.dataset.pressed;
  };

  style.pointerEvents = 'none';
  button.dataset.pressed = '';
  for (const name of ['pointermove', 'pointerdown'] as const) listen(name, followPointer);
  for (const name of ['wheel', 'keydown'] as const) listen(name, release);
  // A press beside everything would take the focus away and close the dialog around it.
  listen('mousedown', event => {
    event.preventDefault();
    event.stopPropagation();
  });
  listen('click', event => {
    if (event.target === button) return;
    event.stopPropagation();
    if (button.isConnected) button.click();
    else release();
  });
}
