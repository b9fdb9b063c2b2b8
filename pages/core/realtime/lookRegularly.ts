/** Calls `look` now and then while the window can be seen, and when somebody comes back to it. */
export function lookRegularly(look: () => unknown, pause: number): () => void {
  const page = globalThis.document;
  const lookIfSeen = () => {
    if (!page?.hidden) void look();
  };
  const timer = setInterval(lookIfSeen, pause);
  page?.addEventListener('visibilitychange', lookIfSeen);
  return () => {
    clearInterval(timer);
    page?.removeEventListener('visibilitychange', lookIfSeen);
  };
}
