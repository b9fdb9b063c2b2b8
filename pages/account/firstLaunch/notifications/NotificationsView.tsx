import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { type CastMember, cast } from '../../setup/cast.ts';
import { Portrait } from '../../setup/Portrait.tsx';
import type { categories } from './presets.ts';
import './NotificationsView.css';

interface Sample {
  category: (typeof categories)[number];
  from: CastMember;
  icon: IconName;
  tint: string;
}

const samples: readonly Sample[] = [
  { category: 'incomingCalls', from: cast.jonas, icon: 'phone', tint: 'success' },
  { category: 'directMessages', from: cast.mira, icon: 'chatCircle', tint: 'accent' },
  { category: 'mentions', from: cast.deniz, icon: 'at', tint: 'ember' },
  { category: 'friendRequests', from: cast.kasia, icon: 'userPlus', tint: 'info' },
  { category: 'communityAnnouncements', from: cast.sofia, icon: 'megaphone', tint: 'rose' },
];

/** What comes to the person, and what waits until they look. */
export function NotificationsView() {
  const { t } = useTranslation('firstLaunch');
  const settings = useStoreValue(settingsService, ({ notificationSettings }) => notificationSettings);
  const isHeard = ({ category }: Sample) => settings.enabled && !settings.muted && settings[category];
  const groups = [
    { icon: 'bell', title: t('notifications.comes'), some: samples.filter(isHeard) },
    { icon: 'inbox', title: t('notifications.waits'), some: samples.filter(sample => !isHeard(sample)) },
  ] as const;
  return (
    <div className="account-first-launch-scene account-cards">
      {groups.map(
        ({ icon, title, some }) =>
          some.length > 0 && (
            <section key={icon} data-waits={icon === 'inbox'}>
              <h2>
                <Icon name={icon} size="sm" filled />
                {title}
              </h2>
              {some.map(({ category, from, icon, tint }) => (
                <p key={category}>
                  <Portrait of={from} size={40}>
                    <span className="account-cards-kind" data-tone={tint}>
                      <Icon name={icon} size={11} filled />
                    </span>
                  </Portrait>
                  <span>
                    <b>{from.name}</b>
                    {t(`notifications.sample.${category}`)}
                  </span>
                </p>
              ))}
            </section>
          ),
      )}
    </div>
  );
}
