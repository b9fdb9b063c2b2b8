import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PublishedRules } from '../../guidelines/PublishedRules.tsx';
import { CommunityInfoCard } from '../../membership/CommunityInfoCard.tsx';
import { CommunityOffers } from '../../membership/CommunityOffers.tsx';
import { SecretCommunityEligibilityGate } from '../../secret/SecretCommunityEligibilityGate.tsx';
import type { Invitation } from './findInvitation.ts';
import './InvitationDetails.css';

interface InvitationDetailsProps {
  invitation: Invitation;
  /** Whoever is in already has nothing to read before. */
  isInside: boolean;
  /** Asked for only where the account could not join when the invitation came. */
  onEligibilityChange(isEligible: boolean): void;
}

export function InvitationDetails({ invitation, isInside, onEligibilityChange }: InvitationDetailsProps) {
  const { t, locale } = useTranslation('community');
  const { communityId, name, kind, expiresAt, rules, secret } = invitation;
  const time = expiresAt && dateTimeService.formatCompactDateTime(expiresAt, { locale });
  return (
    <>
      {/* First, as nothing else helps before that. */}
      {secret?.obstacle && <SecretCommunityEligibilityGate purpose="join" onEligibilityChange={onEligibilityChange} />}
      <CommunityInfoCard
        entrance={{ ...invitation, id: communityId ?? name }}
        access={secret && t('privateInvite.recipientOnly')}
        fact={{ icon: 'clock', text: time ? t('privateInvite.activeUntil', { time }) : t('privateInvite.noExpiry') }}
      />
      {!isInside && <CommunityOffers kind={kind} />}
      {secret && (
        <section className="communities-invitation-warnings">
          <h3>{t('privateInvite.warnings')}</h3>
          {secret.warnings.map(warning => (
            <p key={warning}>
              <Icon name="lock" size={16} />
              {warning}
            </p>
          ))}
        </section>
      )}
      {rules && !isInside && rules.list.length > 0 && <PublishedRules rules={rules.list} version={rules.version} />}
    </>
  );
}
