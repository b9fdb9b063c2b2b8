import type { AuditedProps } from '#communities/audit/auditedKinds.ts';
import { podcastText } from './parts/podcastText.ts';

const doings = new Map([
  ['podcast_episode_publish', 'log.published'],
  ['podcast_episode_unpublish', 'log.unpublished'],
  ['podcast_episode_archive', 'log.archived'],
  ['podcast_episode_delete', 'log.deleted'],
  ['unpublish', 'log.unpublished'],
  ['archive', 'log.archived'],
] as const);

/** "archive: <why>" is what moderators did with an episode. */
const decision = /^(archive|unpublish): (.+)$/su;

/** What was done to an episode, in the log of its podcast. What nobody foresaw stays as it is written there. */
export function AuditedEpisode({ entry: { targetType, reason } }: AuditedProps) {
  const { t } = podcastText.useTexts();
  const [, action, why] = decision.exec(reason ?? '') ?? [];
  const doing = (doings as ReadonlyMap<string, 'log.published'>).get(action ?? targetType);
  if (!doing) return reason || targetType.replaceAll('_', ' ');
  return why ? `${t(doing)} · ${why}` : t(doing);
}
