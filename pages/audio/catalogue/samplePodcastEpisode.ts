import type { PodcastEpisode } from './audioRecords.ts';

/** For tests: an episode that is out. */
export const samplePodcastEpisode = (own: Partial<PodcastEpisode> = {}): PodcastEpisode => ({
  id: 'kettles',
  communityId: 'waves',
  title: 'Kettles',
  description: '',
  tags: [],
  coverUrl: null,
  coverStoragePath: null,
  reactionSummary: [],
  isSavedByCurrentUser: false,
  seriesId: null,
  authorUserId: 'ada',
  hostUserId: null,
  durationSeconds: 600,
  audioUrl: 'https://sound.test/kettles',
  audioStoragePath: null,
  audioMimeType: null,
  audioSizeBytes: null,
  publishedAt: '2026-03-01T10:00:00Z',
  status: 'published',
  isExplicit: false,
  commentPreview: [],
  commentCount: 0,
  listenerCount: 0,
  ...own,
});
