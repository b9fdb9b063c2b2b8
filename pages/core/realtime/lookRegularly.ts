/** Calls `look` now and then while the window can be seen, and when somebody comes back to it. */
export function lookRegularly(look: () => unknown, pause: number): () => void {
  const lookIfSeen = () => {
    if (!document.hidden) void look();
  };
  const timer = setInterval(lookIfSeen, pause);
  document.addEventListener('visibilitychange', lookIfSeen);
  return () => {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', lookIfSeen);
  };
}
