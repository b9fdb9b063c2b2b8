const signs = ['keydown', 'pointerdown', 'pointermove', 'wheel'] as const;
/** Other windows needn't hear of every move. */
const pause = 15_000;

/** Runs `see` whenever the person does something in this window or, every now and then, in another one on this computer. */
export function followSignsOfLife(see: () => void): () => void {
  const others = new BroadcastChannel('corvela-signs');
  others.onmessage = see;
  let toldAt = 0;
  function notice() {
    if (Math.abs(Date.now() - toldAt) >= pause) {
      toldAt = Date.now();
      others.postMessage(null);
    }
    see();
  }
  for (const sign of signs) window.addEventListener(sign, notice, { capture: true, passive: true });
  return () => {
    for (const sign of signs) window.removeEventListener(sign, notice, { capture: true });
    others.close();
  };
}
