/**
 * Tells late answers from current ones: of several loads of one thing only the last counts, and none after `clear`.
 * Take a ticket before waiting and ask it after each wait.
 */
export function createTickets() {
  const latest = new Map<string, object>();
  return {
    take(subject: string): () => boolean {
      const ticket = {};
      latest.set(subject, ticket);
      return () => latest.get(subject) === ticket;
    },
    clear: (): void => latest.clear(),
  };
}
