import type { UiLanguageCode } from '#contract/languages.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { SecretInviteRecord } from '../secretCommunityService.ts';
import type { UnwantedInvite } from './RevokeInvite.tsx';

interface SecretInviteRowProps {
  invite: SecretInviteRecord;
  onRevoke(invite: UnwantedInvite): void;
}

/** One person's invitation into a secret community. */
export function SecretInviteRow({ invite, onRevoke }: SecretInviteRowProps) {
  const { t, locale } = useTranslation('community');
  const name = `@${invite.recipientUsername}`;
  return (
    <ListRow
      start={<Icon name="user" size={18} />}
      title={name}
      detail={describeSecretInvite(invite, locale)}
      end={
        !invite.acceptedAt &&
        !invite.revokedAt && (
          <IconButton
            icon="trash"
            size="s"
            label={joinLabel(t('privateInvite.revoke'), name, locale)}
            onClick={() => onRevoke({ id: invite.id, name })}
          />
        )
      }
    />
  );
}

export function describeSecretInvite(invite: SecretInviteRecord, locale: UiLanguageCode): string {
  const t = createTranslator('community', locale);
  if (invite.acceptedAt) return t('privateInvite.accepted');
  if (invite.revokedAt) return t('privateInvite.revoked');
  if (Date.parse(invite.expiresAt) <= serverClock.now()) return t('privateInvite.expired');
  return t('privateInvite.activeUntil', { time: dateTimeService.formatEventTime(invite.expiresAt) });
}
