/** What a page asks the world. The answer comes through the port that comes with the question. */
export type Question =
  /** Begins a sitting, unless another window has one, and answers whether nobody has signed in there yet. All other questions go on with it. */
  | { about: 'sitting' }
  /** Is answered once the world is open. */
  | { about: 'opening' }
  /** Ends the world for all windows, which then load again. */
  | { about: 'reset' }
  | { about: 'address'; url: string; method: string; headers: [string, string][]; body: ArrayBuffer | null }
  /** Both sides then write to each other through the port until one of them closes it. */
  | { about: 'socket' }
  /** The same for whoever is in a room of the media server. */
  | { about: 'room'; room: string; identity: string; name: string };

/** What a `Response` is made from. */
export type Answer = [
  body: string | ArrayBuffer | ReadableStream | null,
  init: { status: number; headers: Record<string, string> },
];

/** Sends a question, with what it gives away, and answers the port through which the answer comes. */
export type Ask = (question: Question, ...given: Transferable[]) => MessagePort;
