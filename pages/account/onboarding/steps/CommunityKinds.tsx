import { communityKinds } from '#communities/records/communityKind.ts';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';

const icons = { text: 'hash', radio: 'broadcast', podcast: 'microphone' } as const satisfies Record<string, IconName>;
const offered = communityKinds.filter(isCommunityKindEnabled);

/** Tells what communities can be, where there is more than one kind. */
export function CommunityKinds() {
  const { t } = useTranslation('common');
  if (offered.length < 2) return null;
  return (
    <section className="account-onboarding-kinds">
      <GroupHeading>{t('onboarding.kindRecommendations')}</GroupHeading>
      <ul>
        {offered.map(kind => (
          <li key={kind}>
            <Icon name={icons[kind]} size={17} />
            <b>{t(`onboarding.kind.${kind}.label`)}</b>
            <small>
              {t(`onboarding.kind.${kind}.capability1`)} / {t(`onboarding.kind.${kind}.capability2`)}
            </small>
            <small>{t('onboarding.startsAt', { destination: t(`onboarding.kind.${kind}.landing`) })}</small>
          </li>
        ))}
      </ul>
    </section>
  );
}
