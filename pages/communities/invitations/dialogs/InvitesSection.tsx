import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard, ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import type { ManagementSectionProps } from '../../management/managementSection.ts';
import { type CommunityInvite, getInviteStatus, type InviteStatus } from '../communityInvite.ts';
import { inviteCopy } from '../inviteCopy.ts';
import { InviteRow } from './InviteRow.tsx';
import { RevokeInvite } from './RevokeInvite.tsx';
import { useInvites } from './useInvites.ts';
import './InvitesSection.css';

const statuses = ['active', 'exhausted', 'expired', 'revoked'] as const;

/** All links into a community, and how many people came with each. */
export function InvitesSection({ community, openInvite }: ManagementSectionProps) {
  const { t, locale } = useTranslation('community');
  const copy = inviteCopy(locale);
  const { invites, reload } = useInvites(community.id);
  const [filter, setFilter] = useState<InviteStatus>();
  const [revoking, setRevoking] = useState<CommunityInvite>();

  if (!invites) return <Skeleton rows={4} />;
  if (!invites.ok) return <ErrorRetryCard onRetry={reload} />;
  const byStatus = Map.groupBy(invites.data, invite => getInviteStatus(invite));
  const shown = filter ? (byStatus.get(filter) ?? []) : invites.data;
  if (!invites.data.length) {
    return (
      <ErrorStateCard
        state="empty"
        icon="link"
        title={t('privateInvite.empty')}
        description={t('launchChecklist.invite_people.description')}
        retryLabel={copy.create}
        onRetry={openInvite}
      />
    );
  }
  return (
    <>
      <div className="communities-invites-tools">
        <fieldset aria-label={copy.link}>
          <Chip pressed={!filter} onClick={() => setFilter(undefined)}>
            {t('discovery.all')} {invites.data.length}
          </Chip>
          {statuses.map(status => (
            <Chip
              key={status}
              pressed={status === filter}
              disabled={!byStatus.has(status)}
              onClick={() => setFilter(status)}
            >
              {copy[status]} {byStatus.get(status)?.length ?? 0}
            </Chip>
          ))}
        </fieldset>
        {openInvite && (
          <Button kind="primary" icon="plus" onClick={openInvite}>
            {copy.create}
          </Button>
        )}
      </div>
      {shown.map(invite => (
        <InviteRow key={invite.id} invite={invite} onRevoke={setRevoking} />
      ))}
      <RevokeInvite invite={revoking} onClose={() => setRevoking(undefined)} onRevoked={reload} />
    </>
  );
}
