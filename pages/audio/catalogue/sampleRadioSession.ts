import type { RadioSession } from './audioRecords.ts';

/** For tests: a broadcast that is on the air. */
export const sampleRadioSession = (own: Partial<RadioSession> = {}): RadioSession => ({
  id: 'night',
  communityId: 'waves',
  title: 'Night shift',
  description: '',
  tags: [],
  coverUrl: null,
  coverStoragePath: null,
  reactionSummary: [],
  isSavedByCurrentUser: false,
  channelId: null,
  programId: null,
  hostUserId: 'ada',
  status: 'live',
  listenerCount: 1,
  createdAt: '2026-02-27T09:00:00Z',
  startsAt: '2026-03-01T22:00:00Z',
  scheduledEndAt: null,
  actualStartedAt: null,
  endedAt: null,
  listenerChatChannelId: null,
  streamUrl: 'https://sound.test/night',
  isFeatured: false,
  ...own,
});
