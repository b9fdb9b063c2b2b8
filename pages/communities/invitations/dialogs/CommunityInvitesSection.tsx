import { type ReactNode, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { ManagementSectionProps } from '../../management/managementSection.ts';
import { getLifecycleStatus, type InviteLifecycleStatus } from '../communityInvite.ts';
import { communityInviteService } from '../communityInviteService.ts';
import { inviteCopy } from '../inviteCopy.ts';
import { secretCommunityService } from '../secretCommunityService.ts';
import { InviteRow } from './InviteRow.tsx';
import { RevokeInvite, type UnwantedInvite } from './RevokeInvite.tsx';
import { SecretInviteRow } from './SecretInviteRow.tsx';
import './CommunityInvitesSection.css';

const statuses: readonly InviteLifecycleStatus[] = ['active', 'exhausted', 'expired', 'revoked'];

/** All invitations into a community, and what became of each. */
export const CommunityInvitesSection = ({ community, openInvite }: ManagementSectionProps) =>
  community.visibility === 'secret' ? (
    <CommunityInviteManagement
      service={secretCommunityService}
      way="wizard.secretHint"
      communityId={community.id}
      openInvite={openInvite}
      statusOf={() => undefined}
      draw={(invite, onRevoke) => <SecretInviteRow key={invite.id} invite={invite} onRevoke={onRevoke} />}
    />
  ) : (
    <CommunityInviteManagement
      service={communityInviteService}
      way="launchChecklist.invite_people.description"
      communityId={community.id}
      openInvite={openInvite}
      statusOf={invite => getLifecycleStatus(invite)}
      draw={(invite, onRevoke) => <InviteRow key={invite.id} invite={invite} onRevoke={onRevoke} showsUse />}
    />
  );

interface CommunityInviteManagementProps<Invite> {
  service: {
    listInvites(communityId: string): Promise<ServiceResult<readonly Invite[]>>;
    revokeInvite(inviteId: string): Promise<ServiceResult<unknown>>;
  };
  /** How people are invited there. */
  way: MessageKey<'community'>;
  communityId: string;
  openInvite: (() => void) | undefined;
  /** What the list can be narrowed to. */
  statusOf(invite: Invite): InviteLifecycleStatus | undefined;
  draw(invite: Invite, onRevoke: (invite: UnwantedInvite) => void): ReactNode;
}

function CommunityInviteManagement<Invite>({
  service,
  way,
  communityId,
  openInvite,
  statusOf,
  draw,
}: CommunityInviteManagementProps<Invite>) {
  const { t, locale } = useTranslation('community');
  const { t: tFeed } = useTranslation('feed');
  const copy = inviteCopy(locale);
  const invites = useLoaded(communityId, () => service.listInvites(communityId));
  const [filter, setFilter] = useState<InviteLifecycleStatus>();
  const [revoking, setRevoking] = useState<UnwantedInvite>();

  if (invites.state !== 'there' || !invites.data.length) {
    const nothing = (
      <EmptyRoom
        scene="letterbox"
        title={t('privateInvite.empty')}
        text={t(way)}
        verb={t('admin.invitePeople')}
        onAct={openInvite}
      />
    );
    return (
      <WhenLoaded loaded={invites} skeleton={<Skeleton rows={4} />} empty={nothing}>
        {() => null}
      </WhenLoaded>
    );
  }
  const byStatus = Map.groupBy(invites.data, statusOf);
  const shown = (filter && byStatus.get(filter)) ?? invites.data;
  return (
    <>
      {!byStatus.has(undefined) && (
        <>
          <Stats rows={statuses.map(status => ({ label: copy[status], value: byStatus.get(status)?.length ?? 0 }))} />
          <p className="communities-invites-note">{copy.aggregate}</p>
        </>
      )}
      <div className="communities-invites-tools">
        {byStatus.size > 1 && (
          <fieldset aria-label={copy.link}>
            <Chip pressed={shown === invites.data} onClick={() => setFilter(undefined)}>
              {tFeed('prototype.all')}
            </Chip>
            {statuses
              .filter(status => byStatus.has(status))
              .map(status => (
                <Chip key={status} pressed={status === filter} onClick={() => setFilter(status)}>
                  {`${copy[status]} (${byStatus.get(status)?.length})`}
                </Chip>
              ))}
          </fieldset>
        )}
        {openInvite && (
          <Button kind="primary" icon="userPlus" onClick={openInvite}>
            {t('admin.invitePeople')}
          </Button>
        )}
      </div>
      {shown.map(invite => draw(invite, setRevoking))}
      {revoking && (
        <RevokeInvite
          service={service}
          invite={revoking}
          onClose={() => setRevoking(undefined)}
          onRevoked={invites.reload}
        />
      )}
    </>
  );
}
