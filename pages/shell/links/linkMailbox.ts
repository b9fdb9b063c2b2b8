import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';

const most = 16;
const day = 86_400_000;

/** Somebody who has just signed in. */
export interface Guest {
  readonly id: string;
  readonly email: string | null;
}

/** A link that nobody has read yet. */
export interface Letter<Link> {
  readonly link: Link;
  readonly since: number;
  /** Somebody has registered with this address since the link came. */
  readonly email?: string;
  /** The account that had it before its eyes. */
  readonly owner?: string;
}

export type Letters<Link> = ReadonlyMap<string, Letter<Link>>;

/** Whoever registers may read their mail after the weekend. What nobody answered to is the next person's no longer. */
const isFresh = ({ since, email, owner }: Letter<unknown>) => Date.now() - since < (email || owner ? 7 : 1) * day;

const normalize = (email: string) => email.trim().toLowerCase();

/** Keeps links that come while nobody reads them: the newest, none of them twice, each for whom it is meant. */
export function createLinkMailbox<Link>() {
  const letters = createStore<Letters<Link>>(new Map());
  const guest = createStore<string | undefined>(undefined);
  let reader: ((link: Link) => void) | undefined;

  const waiting = deriveStore(
    { letters, guest },
    ({ letters, guest }): ReadonlyMap<string, Link> =>
      new Map([...letters].flatMap(([text, { link, owner }]) => (owner === guest ? [[text, link] as const] : []))),
  );
  const change = (next: (letter: Letter<Link>) => Letter<Link>) =>
    letters.update(
      all => new Map([...all].flatMap(([text, one]) => (isFresh(one) ? [[text, next(one)] as const] : []))),
    );

  return {
    letters: letters as ReadableStore<Letters<Link>>,
    /** What the person who is here may read. */
    waiting,
    /** `text` is the link as it came. */
    post(text: string, link: Link): void {
      const owner = guest.getSnapshot();
      const letter = { link, since: Date.now(), ...(owner && { owner }) };
      if (reader) reader(link);
      else
        letters.update(all => {
          const known = all.get(text);
          return known && known.owner === owner ? all : new Map([...all, [text, letter] as const].slice(-most));
        });
    },
    /** What waited when the application ended. */
    restore(kept: Letters<Link>): void {
      letters.update(all => new Map([...kept, ...all]));
      change(letter => letter);
    },
    /** What is there belongs to whoever has just registered. The address may be a mended one. */
    reserve: (email: string) => change(letter => (letter.owner ? letter : { ...letter, email: normalize(email) })),
    /** Somebody has signed in, or nobody is there any more. */
    admit(person: Guest | undefined): void {
      guest.set(person?.id);
      if (!person) return;
      const own = [undefined, normalize(person.email ?? '')];
      change(letter => (!letter.owner && own.includes(letter.email) ? { ...letter, owner: person.id } : letter));
    },
    /** There is one reader at a time. The answer ends the reading. */
    read(next: (link: Link) => void): () => void {
      reader = next;
      const links = waiting.getSnapshot();
      letters.update(all => new Map([...all].filter(([text]) => !links.has(text))));
      for (const link of links.values()) next(link);
      return () => {
        if (reader === next) reader = undefined;
      };
    },
  };
}
