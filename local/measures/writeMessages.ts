/** Runs in the page: writes into the conversation that is open, letter by letter, and sends. */
export async function writeMessages() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const field = document.querySelector<HTMLTextAreaElement>('.composer-input-wrap textarea')!;
  const setValue = Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')!.set!;
  const keys: number[] = [];
  const shown: number[] = [];
  const confirmed: number[] = [];
  for (let count = 0; count < 12; count++) {
    const text = `Message ${count} of this measure`;
    for (let length = 1; length <= text.length; length++) {
      await nextFrame();
      const started = performance.now();
      setValue.call(field, text.slice(0, length));
      field.dispatchEvent(new Event('input', { bubbles: true }));
      await nextFrame();
      keys.push(performance.now() - started);
    }
    const started = performance.now();
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
    const find = () =>
      Array.from(document.querySelectorAll<HTMLElement>('[data-message-id]'))
        .slice(-3)
        .find(row => row.textContent.includes(text));
    do await nextFrame();
    while (!find());
    shown.push(performance.now() - started);
    while (find()?.dataset.messageId?.startsWith('local-')) await nextFrame();
    confirmed.push(performance.now() - started);
  }
  return { keys, shown, confirmed };
}
