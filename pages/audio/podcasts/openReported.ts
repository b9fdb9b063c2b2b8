import type { SafetyReport } from '#communities/reports/safetyReport.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { openEpisode } from './parts/podcastPlace.ts';
import { podcastModerationService } from './podcastModerationService.ts';

/** Leads moderators to an episode, or to the one below which a comment stands. */
export async function openReported(shell: Shell, { communityId, targetType, targetId }: SafetyReport): Promise<void> {
  if (targetType === 'podcast_episode') return void (await openEpisode(shell, { communityId, id: targetId }));
  const found = await podcastModerationService.findEpisodeId(targetId);
  if (found.ok) await openEpisode(shell, { communityId, id: found.data });
  else pushFailure(found.error);
}
