import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createLookup } from '#core/state/createLookup.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { CHANNEL_MESSAGE_COLUMNS, type ChannelMessageRow, mapChannelMessageRow } from '../messages/channelMessage.ts';
import { toWorkspaceMessage, type WorkspaceMessage } from './workspaceMessage.ts';

const refusal = failure('MESSAGE_LIST_FAILED', 'Answered messages could not be loaded.');

const readRow = (row: ChannelMessageRow): WorkspaceMessage => ({
  ...toWorkspaceMessage(mapChannelMessageRow(row)),
  reactions: [],
});

/** Messages that others answer long after they were written, when the page with them isn't at hand. */
export const answeredChannelMessages = kept('answeredChannelMessages', () =>
  createLookup(ids =>
    ask(
      serviceBackend.getClient,
      client => client.from('messages').select<string, ChannelMessageRow>(CHANNEL_MESSAGE_COLUMNS).in('id', ids),
      refusal,
      rows => rows.map(readRow),
    ),
  ),
);
