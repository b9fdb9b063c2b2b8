/** So long an answer holds, in milliseconds: at the start several ask within it. */
const life = 2_000;

/** Asks an address how the service behind it is. It's never from the browser's cache. */
export type HealthReader = (address: string, timeoutMs: number) => Promise<Response>;

/** Whoever asks a moment after somebody else gets the same answer, as long as that is a good one. */
export function createHealthReader(): HealthReader {
  const known = new Map<string, { readonly at: number; readonly reply: Promise<Response> }>();
  return async (address, timeoutMs) => {
    const { at = Number.NEGATIVE_INFINITY, reply } = known.get(address) ?? {};
    const shared = performance.now() - at < life ? await reply?.catch(() => undefined) : undefined;
    if (shared?.ok) return shared.clone();
    const asked = fetch(address, { cache: 'no-store', signal: AbortSignal.timeout(timeoutMs) });
    known.set(address, { at: performance.now(), reply: asked });
    const forget = () => known.get(address)?.reply === asked && known.delete(address);
    asked.then(({ ok }) => ok || forget(), forget);
    return (await asked).clone();
  };
}

/** The one that this page's services share. */
export const readHealth = createHealthReader();
