/**
 * Runs in the page: writes into the conversation that is open, letter by letter, and sends. `plain` is how long the
 * browser alone takes to show one more line there and to send a request, without the application.
 */
export async function writeMessages(backend: string) {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const field = document.querySelector<HTMLTextAreaElement>('.composer-input-wrap textarea')!;
  const setValue = Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')!.set!;
  const keys: number[] = [];
  const shown: number[] = [];
  const confirmed: number[] = [];
  const plain: number[] = [];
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
    plain.push(await showCopy(find()!.closest('li')!));
  }
  return { keys, shown, confirmed, plain };

  /** In turn with the messages, so that both meet the same machine. */
  async function showCopy(line: Element): Promise<number> {
    const copy = line.cloneNode(true) as Element;
    for (let frame = 0; frame < 4; frame++) await nextFrame();
    const started = performance.now();
    line.after(copy);
    const answer = fetch(`${backend}/rest/v1/`, { method: 'POST', body: JSON.stringify({ text: line.textContent }) });
    await nextFrame();
    const time = performance.now() - started;
    await (await answer).text();
    copy.remove();
    await nextFrame();
    return time;
  }
}
