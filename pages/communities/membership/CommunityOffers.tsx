import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import type { CommunityKind } from '../records/communityKind.ts';
import './CommunityOffers.css';

interface CommunityOffersProps {
  kind: CommunityKind;
  /** Where members arrive, if it isn't the usual place of this kind. */
  destination?: string | undefined;
}

/** What people find in a community of this kind, and what it opens with. */
export function CommunityOffers({ kind, destination }: CommunityOffersProps) {
  const { t } = useTranslation('common');
  const offers = [
    t(`onboarding.kind.${kind}.capability1`),
    t(`onboarding.kind.${kind}.capability2`),
    t('onboarding.startsAt', { destination: destination ?? t(`onboarding.kind.${kind}.landing`) }),
  ];
  return (
    <ul className="communities-offers">
      {offers.map(offer => (
        <li key={offer}>
          <Icon name="check" size={16} />
          {offer}
        </li>
      ))}
    </ul>
  );
}
