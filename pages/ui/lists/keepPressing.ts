/** A hand is never quite still. */
const tremor = 4;
let release = () => {};

/**
 * What was moved slips away from under the pointer. Until that moves as well, it goes on pressing the same button, and
 * what lies there now keeps its own buttons to itself: see `data-pressing` in the styles of the rows.
 */
export function keepPressing(button: HTMLElement, { clientX, clientY }: Pick<MouseEvent, 'clientX' | 'clientY'>): void {
  release();
  const held = new AbortController();
  const page = document.body.dataset;
  const listen = <Name extends keyof WindowEventMap>(name: Name, hear: (event: WindowEventMap[Name]) => void) =>
    window.addEventListener(name, hear, { capture: true, signal: held.signal });
  release = () => {
    held.abort();
    delete page.pressing;
    delete button.dataset.pressed;
  };

  page.pressing = '';
  button.dataset.pressed = '';
  for (const name of ['pointermove', 'pointerdown'] as const) {
    listen(name, event => {
      if (Math.hypot(event.clientX - clientX, event.clientY - clientY) > tremor) release();
    });
  }
  for (const name of ['wheel', 'keydown'] as const) listen(name, release);
  // No tooltip for what has come under the pointer by itself, and the focus stays.
  listen('pointerover', event => event.stopPropagation());
  listen('mousedown', event => event.preventDefault());
  listen('click', event => {
    if (button.contains(event.target as Node)) return;
    event.stopPropagation();
    if (button.isConnected) button.click();
    else release();
  });
}
