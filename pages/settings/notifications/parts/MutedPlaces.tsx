import { communityStore } from '#communities/joined/communityStore.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';

interface MutedPlacesProps {
  letsMentionsThrough: boolean;
  onChange: (letsMentionsThrough: boolean) => void;
}

/** Communities and channels that the person has muted from their menus; here they can be heard again. */
export function MutedPlaces({ letsMentionsThrough, onChange }: MutedPlacesProps) {
  const { t } = useSettingsTranslation();
  const { use } = useShell();
  const policy = use(notificationPolicyStateService);
  const { mutedCommunityIds, mutedChannelIds } = useStoreValue(policy);
  const names = useStoreValue(use(communityStore), all =>
    Object.fromEntries(
      all.flatMap(({ id, name, categories }) => [
        [id, name],
        ...categories.flatMap(({ channels }) => channels.map(one => [one.id, `${name} · ${one.name}`])),
      ]),
    ),
  );
  const places = [
    ...mutedCommunityIds.map(id => ({ id, unmute: policy.setCommunityMuted })),
    ...mutedChannelIds.map(id => ({ id, unmute: policy.setChannelMuted })),
  ].filter(({ id }) => names[id]);
  return (
    <section id="notifications-muted" aria-label={t('notifications.muted.aria')}>
      <h3>{t('notifications.muted.title')}</h3>
      <p>{places.length ? t('notifications.mutedSummary.active') : t('notifications.mutedSummary.none')}</p>
      {places.map(({ id, unmute }) => (
        <Switch key={id} label={names[id]} checked onChange={() => unmute(id, false)} />
      ))}
      <Switch
        label={t('notifications.allowMentionsMuted.label')}
        hint={t('notifications.allowMentionsMuted.hint')}
        checked={letsMentionsThrough}
        onChange={onChange}
      />
      <p>{t('notifications.mutedHint')}</p>
    </section>
  );
}
