const longestWait = 60_000;

/**
 * Whoever has lost their microphone or camera in a conversation is heard or seen again as soon as there is one. Later nobody
 * thinks of the conversation any more: then they switch it on themselves.
 */
export function createDeviceLoss() {
  let since: number | undefined;
  return {
    begin(): void {
      since ??= Date.now();
    },
    end(): void {
      since = undefined;
    },
    isLasting: (): boolean => since !== undefined,
    isForgotten: (): boolean => since !== undefined && Date.now() - since > longestWait,
  };
}
