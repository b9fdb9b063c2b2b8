import { useCommunity } from '#communities/joined/useCommunity.ts';
import type { RemedyProps } from '#communities/reports/reportedKinds.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { moderationDialog } from './moderation/moderationDialog.ts';
import { getPodcastRights } from './parts/podcast.ts';
import { podcastText } from './parts/podcastText.ts';
import { useReportedEpisode } from './parts/useReportedEpisode.ts';

/** Takes down what somebody has reported. */
export function ReportRemedy({ report, disabled, onDone }: RemedyProps) {
  const { t } = podcastText.useTexts();
  const { dialogs, userId } = useShell();
  const community = useCommunity(report.communityId);
  const episode = useReportedEpisode(report);
  const rights = community && getPodcastRights(getCommunityAccess(userId, community));
  const isComment = report.targetType === 'podcast_comment';
  // Nobody hears what is no longer out.
  const isThere = isComment || episode?.status === 'published';
  if (!isThere || !(isComment ? rights?.moderatesComments : rights?.moderatesEpisodes)) return null;
  const act = { kind: isComment ? 'comment' : 'archive', id: report.targetId } as const;
  const label = report.evidenceExcerpt ?? episode?.title ?? '';
  return (
    <Button
      size="s"
      icon={isComment ? 'trash' : 'storage'}
      disabled={disabled}
      onClick={() => void dialogs.open(moderationDialog, { act, label, onDone })}
    >
      {t(isComment ? 'moderation.removeComment' : 'moderation.archive')}
    </Button>
  );
}
