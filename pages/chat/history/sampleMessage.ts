import type { WorkspaceMessage } from './workspaceMessage.ts';

/** A message of the sample community, for tests. Its number is its place in the channel. */
export const sampleMessage = (number: number, changes: Partial<WorkspaceMessage> = {}): WorkspaceMessage => ({
  id: `m${number}`,
  clientMessageId: null,
  channelId: 'stars',
  authorId: 'ada',
  body: `Message ${number}`,
  createdAt: new Date(Date.UTC(2026, 0, 1) + number * 60_000).toISOString(),
  reactions: [],
  sequence: number,
  localStatus: 'sent',
  ...changes,
});
