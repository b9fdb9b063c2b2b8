const most = 16;

/** Keeps links that come while nobody reads them: the newest, and none of them twice. */
export function createLinkMailbox<Link>() {
  const waiting = new Map<string, Link>();
  let reader: ((link: Link) => void) | undefined;
  return {
    /** `text` is the link as it came. */
    post(text: string, link: Link): void {
      if (reader) {
        reader(link);
        return;
      }
      if (waiting.has(text)) return;
      const [oldest] = waiting.keys();
      if (oldest !== undefined && waiting.size === most) waiting.delete(oldest);
      waiting.set(text, link);
    },
    /** There is one reader at a time. The answer ends the reading. */
    read(next: (link: Link) => void): () => void {
      reader = next;
      const links = [...waiting.values()];
      waiting.clear();
      for (const link of links) next(link);
      return () => {
        if (reader === next) reader = undefined;
      };
    },
  };
}
