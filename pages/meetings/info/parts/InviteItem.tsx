import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { MeetingInviteRecord } from '../../invitations/meetingInvite.ts';

/** What has become of a link that leads nowhere any more. */
const ends = {
  accepted: 'invites.exhausted',
  declined: 'invites.revoked',
  revoked: 'invites.revoked',
  expired: 'invites.expired',
} as const;

interface InviteItemProps {
  invite: MeetingInviteRecord;
  onRenew(): void;
  onRevoke(): void;
}

export function InviteItem({ invite, onRenew, onRevoke }: InviteItemProps) {
  const { t, locale } = useTranslation('meetings');
  const { t: tCommunity } = useTranslation('community');
  const { role, status, tokenHint, useCount: used, maxUses: limit, expiresAt } = invite;
  const time = dateTimeService.formatCompactDateTime(expiresAt, { locale });
  const isActive = status === 'active';
  const usage = t('invite.used', { used, limit, time });
  return (
    <li>
      <ListRow
        absent={!isActive}
        start={<Icon name="link" size={17} />}
        title={t(`role.${role}`)}
        // The end of the link, by which people tell it from others.
        mark={<small>…{tokenHint}</small>}
        detail={isActive ? usage : `${tCommunity(ends[status])} · ${usage}`}
        quiet={
          isActive && (
            <>
              <IconButton icon="refresh" size="s" label={t('invite.renew')} onClick={onRenew} />
              <IconButton icon="trash" size="s" label={t('invite.revoke')} onClick={onRevoke} />
            </>
          )
        }
      />
    </li>
  );
}
