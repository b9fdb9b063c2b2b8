import { kindOfRequest } from './kindOfRequest.ts';

/**
 * Several parts of a screen ask for the same thing as soon as it is drawn: what is read at one and the same moment goes out
 * once. Nobody can have heard of a change in between. Whoever asks later may have, and gets an answer of their own, also
 * while the first is on its way. So does whoever may take the question back.
 */
export function shareReadings(send: typeof fetch): typeof fetch {
  const leaving = new Map<string, { readonly reply: Promise<Response>; readers: number }>();
  return async (input, init = {}) => {
    const { method, body, headers, signal } = init;
    if (signal || kindOfRequest(input, init) !== 'reading') return send(input, init);
    if (!leaving.size) inNextTask(() => leaving.clear());
    const key = JSON.stringify([input, method, body, ...new Headers(headers)]);
    const reading = leaving.get(key) ?? { reply: send(input, init), readers: 0 };
    leaving.set(key, reading);
    reading.readers += 1;
    const reply = await reading.reply;
    return reading.readers > 1 ? reply.clone() : reply;
  };
}

/** A timer would come a second late in a window that nobody sees. */
function inNextTask(work: () => void): void {
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = () => {
    port1.close();
    work();
  };
  port2.postMessage(null);
}
