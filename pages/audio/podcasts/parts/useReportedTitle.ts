import type { SafetyReport } from '#communities/reports/safetyReport.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { audioCatalogue } from '../../catalogue/audioCatalogue.ts';

/** What a reported episode is called. Comments are known by their words, which came with the report. */
export function useReportedTitle({ targetType, targetId }: SafetyReport): string | undefined {
  const isEpisode = targetType === 'podcast_episode';
  const episode = useLoaded(isEpisode ? targetId : undefined, () => audioCatalogue.getPodcastEpisode(targetId));
  return episode.state === 'there' ? episode.data.title : undefined;
}
