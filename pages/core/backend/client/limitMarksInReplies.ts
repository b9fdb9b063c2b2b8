import { limitMarks } from '../../values/limitMarks.ts';
import { hasTurned, plainName } from '../../values/plainName.ts';

/** Such as `display_name`, with what it says. */
const named = /"\w*name": ?"(?:[^"\\]|\\.)*"/gi;

/** Names and texts of other people come in so many answers that they are tamed here, for all screens at once. */
export const limitMarksInReplies =
  (send: typeof fetch): typeof fetch =>
  async (input, init) => {
    const reply = await send(input, init);
    const isText = reply.headers.get('content-type')?.startsWith('application/json');
    // An answer without content may name a type all the same, and takes no text, not even an empty one.
    if (!reply.body || !isText) return reply;
    const { status, statusText, headers } = reply;
    const text = limitMarks(await reply.text());
    return new Response(hasTurned(text) ? text.replace(named, plainName) : text, { status, statusText, headers });
  };
