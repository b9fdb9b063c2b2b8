/**
 * Remembers under which id a text was sent that nobody has confirmed yet: whoever sends it again uses the same, and the
 * backend stores it once, though the first answer was lost.
 */
export function createUnconfirmedSends() {
  const ids = new Map<string, string>();
  return {
    idFor(text: string): string {
      const id = ids.get(text) ?? crypto.randomUUID();
      ids.set(text, id);
      return id;
    },
    settle: (text: string): void => void ids.delete(text),
  };
}
