import { Badge } from '#ui/people/Badge.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { LiveChatMessage } from '../liveChatMessage.ts';

/** How the author supports the channel. A year is the longest that counts. */
export function SubscriberBadge({ message }: { message: LiveChatMessage }) {
  const { t } = liveNowText.useTexts();
  const { badgeTier: tier, badgeMilestone: milestone } = message;
  if (!tier || !milestone) return null;
  const months = milestone === 12 ? '12+' : String(milestone);
  return (
    <Badge
      tier={tier}
      milestone={milestone}
      label={`K${tier} · ${months}`}
      description={t('chat.badge', { tier: `K${tier}`, count: milestone, months })}
    />
  );
}
