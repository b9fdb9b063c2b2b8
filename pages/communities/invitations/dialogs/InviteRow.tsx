import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag, type TagProps } from '#ui/controls/Tag.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { getLifecycleStatus, type InviteCampaignRecord, type InviteLifecycleStatus } from '../communityInvite.ts';
import { inviteCopy } from '../inviteCopy.ts';
import { describeInvite } from './describeInvite.ts';
import type { UnwantedInvite } from './RevokeInvite.tsx';
import './InviteRow.css';

const tones: Readonly<Record<InviteLifecycleStatus, TagProps['tone']>> = {
  active: 'success',
  revoked: 'danger',
  expired: 'neutral',
  exhausted: 'neutral',
};

interface InviteRowProps {
  invite: InviteCampaignRecord;
  /** Shows when it was made, how far it is used up and when it was last, where there is room for it. */
  showsUse?: boolean;
  onRevoke(invite: UnwantedInvite): void;
}

/** One link: who made it, what became of it, and the way to end it. */
export function InviteRow({ invite, showsUse = false, onRevoke }: InviteRowProps) {
  const { t, locale } = useTranslation('community');
  const copy = inviteCopy(locale);
  const status = getLifecycleStatus(invite);
  const { createdAt, lastUsedAt, uses, maxUses: limit } = invite;
  const label = invite.label ?? copy.link;
  const creatorName = invite.creatorName || copy.authorizedMember;
  const write = (time: string) => dateTimeService.formatCompactDateTime(time, { locale });
  const facts = showsUse
    ? [
        copy.createdBy({ name: creatorName, date: write(createdAt) }),
        describeInvite(invite, locale),
        lastUsedAt ? copy.lastUsed({ date: write(lastUsedAt) }) : copy.unused,
      ]
    : [creatorName, describeInvite(invite, locale)];
  return (
    <ListRow
      start={<Icon name="link" size={18} />}
      title={label}
      mark={<Tag tone={tones[status]}>{copy[status]}</Tag>}
      detail={facts.filter(Boolean).join(' · ')}
      end={
        <span className="communities-invite-end">
          {showsUse && limit !== null && (
            <Progress value={Math.min(uses, limit)} max={limit} label={copy.used({ uses, limit })} />
          )}
          {status === 'active' && (
            <IconButton
              icon="trash"
              size="s"
              label={joinLabel(t('privateInvite.revoke'), label, locale)}
              onClick={() => onRevoke({ id: invite.id, name: `${label} · ${describeInvite(invite, locale)}` })}
            />
          )}
        </span>
      }
    />
  );
}
