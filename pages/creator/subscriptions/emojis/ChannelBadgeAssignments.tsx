import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { ChannelEmojiRecord } from '../channelEmojiService.ts';
import { channelSubscriptionText } from '../channelSubscriptionText.ts';
import { badgeMilestones, type ChannelBadgeImage, emojiDesk } from '../emojiDesk.ts';
import type { SubscriptionTier } from '../subscriptionPrices.ts';
import { TierSelect } from './TierSelect.tsx';

const usual = 'usual';

/** Which of the channel's emojis stands beside the name of a supporter, by tier and by how long they have kept it up. */
export function ChannelBadgeAssignments({ emojis }: { emojis: readonly ChannelEmojiRecord[] }) {
  const { t } = channelSubscriptionText.useTexts();
  const badges = useLoaded(useShell().userId, emojiDesk.listBadges);
  const [tier, setTier] = useState<SubscriptionTier>(1);
  const [milestone, setMilestone] = useState<ChannelBadgeImage['milestone']>(1);
  const [isBusy, setBusy] = useState(false);

  async function choose(id: string) {
    setBusy(true);
    const answer = await emojiDesk.setBadge(tier, milestone, id === usual ? null : id);
    setBusy(false);
    if (!answer.ok) return pushFailure(answer.error, 'subscriptionChange');
    badges.update(() => answer.data);
    pushToast(t('badge.saved'), 'success');
  }
  return (
    <section className="creator-emojis" aria-label={t('badge.title')}>
      <GroupHeading hint={t('badge.hint')}>{t('badge.title')}</GroupHeading>
      <WhenLoaded loaded={badges} skeleton={<Skeleton rows={1} />}>
        {chosen => {
          const own = chosen.find(one => one.tier === tier && one.milestone === milestone)?.emojiId;
          return (
            <div className="creator-emoji-fields">
              <Field label={t('tier')}>
                <TierSelect value={tier} disabled={isBusy} onChange={setTier} />
              </Field>
              <Field label={t('badge.months')}>
                <Select
                  disabled={isBusy}
                  value={String(milestone)}
                  options={badgeMilestones.map(value => ({
                    value: String(value),
                    label: value === 12 ? '12+' : String(value),
                  }))}
                  onChange={next => setMilestone(badgeMilestones.find(value => String(value) === next) ?? 1)}
                />
              </Field>
              <Field label={t('badge.title')}>
                <Select
                  disabled={isBusy}
                  value={emojis.some(({ id }) => id === own) ? own! : usual}
                  options={[
                    { value: usual, label: t('badge.usual') },
                    ...emojis.map(({ id, name }) => ({ value: id, label: name })),
                  ]}
                  onChange={id => void choose(id)}
                />
              </Field>
            </div>
          );
        }}
      </WhenLoaded>
    </section>
  );
}
