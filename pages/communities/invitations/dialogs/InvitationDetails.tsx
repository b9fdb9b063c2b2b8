import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { PublishedRules } from '../../guidelines/PublishedRules.tsx';
import { EntranceCard } from '../../membership/EntranceCard.tsx';
import type { Invitation } from './findInvitation.ts';
import './InvitationDetails.css';

interface InvitationDetailsProps {
  invitation: Invitation;
  /** Whoever is in already has nothing to read before. */
  isInside: boolean;
  onCheckAgain(): void;
}

export function InvitationDetails({ invitation, isInside, onCheckAgain }: InvitationDetailsProps) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { communityId, name, expiresAt, rules, secret } = invitation;
  const time = expiresAt && dateTimeService.formatCompactDateTime(expiresAt, { locale });
  return (
    <>
      <EntranceCard
        entrance={{ ...invitation, id: communityId ?? name }}
        fact={time ? { icon: 'clock', text: t('privateInvite.activeUntil', { time }) } : undefined}
      />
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
      {secret?.obstacle && (
        <Notice
          tone="warning"
          icon="warning"
          action={
            secret.obstacle === 'EMAIL_VERIFICATION_REQUIRED'
              ? { label: tCommon('secretEmail.refresh'), onSelect: onCheckAgain }
              : undefined
          }
        >
          {tCommon(`secretEmail.${secret.obstacle}`)}
        </Notice>
      )}
    </>
  );
}
