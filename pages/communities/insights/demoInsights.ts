import type { InsightsService } from './insightsService.ts';

/** What the demo data says of a community. A community that was made there is still quiet. */
export const demoInsights: InsightsService = {
  async read(communityId, windowDays = 30) {
    const { mockCommunities } = await import('#core/demo/mockCommunities.ts');
    const community = mockCommunities.find(({ id }) => id === communityId);
    const { messages = [], members = [], categories = [] } = community ?? {};
    const counts = Map.groupBy(messages, ({ channelId }) => channelId);
    const messagesByChannel = categories
      .flatMap(({ channels }) => channels)
      .map(({ id, name }) => ({ id, name, count: counts.get(id)?.length ?? 0 }))
      .filter(({ count }) => count > 0)
      .sort((one, other) => other.count - one.count);
    return {
      ok: true,
      data: {
        generatedAt: new Date().toISOString(),
        windowDays,
        memberCount: members.length,
        newMembers: 0,
        activeMembers: new Set(messages.map(({ authorId }) => authorId)).size,
        messagesTotal: messages.length,
        activeChannels: counts.size,
        messagesByChannel,
        voiceSessions: 0,
        voiceParticipantMinutes: 0,
        voicePeakConcurrent: 0,
        openReports: 0,
        reportsTotal: 0,
      },
    };
  },
};
