import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createLookup } from '#core/state/createLookup.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type DirectMessageRecord, directMessageColumns, mapDirectMessageRow } from '../records/directMessage.ts';

const refusal = failure('REQUEST_FAILED', 'Answered messages could not be loaded.');

/** Messages that others answer long after they were written, when the page with them isn't at hand. */
export const answeredMessages = kept('answeredMessages', () =>
  createLookup(ids =>
    ask(
      serviceBackend.getClient,
      client => client.from('direct_messages').select<string, DirectMessageRecord>(directMessageColumns).in('id', ids),
      refusal,
      rows => rows.map(mapDirectMessageRow),
    ),
  ),
);
