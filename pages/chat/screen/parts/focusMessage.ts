export const focusMessage = (id: string) =>
  document.querySelector<HTMLElement>(`[data-message-id="${id}"] article`)?.focus({ preventScroll: true });
