import { createAnsweredMessages } from '#chat/history/createAnsweredMessages.ts';
import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type DirectMessageRecord, directMessageColumns, mapDirectMessageRow } from '../records/directMessage.ts';

const refusal = failure('REQUEST_FAILED', 'Answered messages could not be loaded.');

export const answeredMessages = kept('answeredMessages', () =>
  createAnsweredMessages(ids =>
    ask(
      serviceBackend.getClient,
      client => client.from('direct_messages').select<string, DirectMessageRecord>(directMessageColumns).in('id', ids),
      refusal,
      rows => rows.map(mapDirectMessageRow),
    ),
  ),
);
