import { type Field, instant, record } from '#core/values/replyFields.ts';
import type { Fresh } from './businessCalls.ts';

const ending = record({ expiresAt: instant });

/** For a reply that says itself until when it counts. */
export const lasting =
  <Data>(read: Field<Data>): Field<Fresh<Data>> =>
  (reply, path) => ({ data: read(reply, path), until: Date.parse(ending(reply, path).expiresAt) });
