import { useOffered } from '#core/flags/useOffered.ts';
import { useChoices } from '#core/loading/useChoices.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { useRelation } from '#people/relations/relation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { broadcasterChannelService } from './broadcasterChannelService.ts';
import { broadcasterText } from './broadcasterText.ts';
import { LIVE_BROADCASTER_NOTIFICATION_MODES, type LiveBroadcasterNotificationMode } from './notificationModes.ts';

/** Whoever follows somebody chooses of which streams they hear. */
export function StreamNews({ userId, isOwn }: Pick<ProfilePieceProps, 'userId' | 'isOwn'>) {
  const { t } = broadcasterText.useTexts();
  const isOffered = useOffered('enablePublisherNotificationPreferences');
  const isShown = useRelation(userId).isFollowed && !isOwn && isOffered;
  const choices = useChoices<LiveBroadcasterNotificationMode>();
  const choice = useLoaded(isShown ? userId : undefined, () =>
    broadcasterChannelService.getLiveBroadcasterNotificationMode(userId),
  );
  if (!isShown || choice.state !== 'there') return null;
  const { data, update } = choice;
  const chosen = choices.show(userId, data);

  async function change(mode: LiveBroadcasterNotificationMode) {
    const answer = await broadcasterChannelService.setLiveBroadcasterNotificationMode(userId, mode);
    if (answer.ok) update(() => answer.data);
    else pushFailure(answer.error);
  }
  return (
    <MenuButton
      icon={chosen === 'off' ? 'bellOff' : 'bell'}
      label={t('news.label')}
      items={LIVE_BROADCASTER_NOTIFICATION_MODES.map((mode, at) => ({
        label: t(`news.${mode}`),
        ...(at === 0 && { group: t('news.title') }),
        checked: mode === chosen,
        exclusive: true,
        onSelect: () => void choices.choose(userId, mode, change(mode)),
      }))}
    />
  );
}
