/** Runs one thing of each name at a time: whoever asks for it while it runs waits for that one. */
export function createSharedWork() {
  const running = new Map<string, Promise<unknown>>();
  return async (subject: string, work: () => Promise<unknown>): Promise<void> => {
    const shared = running.get(subject) ?? work().finally(() => running.delete(subject));
    running.set(subject, shared);
    await shared;
  };
}
