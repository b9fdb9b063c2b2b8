import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { writeTeamInvitation } from '#shell/links/teamInvitationLink.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { givenRoles, type TeamPerson, teamService } from './teamService.ts';

interface TeamRowProps {
  organizationId: string;
  person: TeamPerson;
  isSelf?: boolean;
  /** Hasn't answered yet. */
  isInvited?: boolean;
  /** Whether whoever looks at it may change the team. */
  isManager: boolean;
  /** Of whom something is being changed. */
  busyId: string | undefined;
  onChange(id: string, work: () => Promise<ServiceResult>): Promise<void>;
}

/** Somebody in the team, or somebody who was asked. */
export function TeamRow(props: TeamRowProps) {
  const { organizationId, person, isSelf = false, isInvited = false, isManager, busyId, onChange } = props;
  const { t, locale } = useTranslation('businessOwner');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { id, username, role } = person;
  const name = person.displayName ?? username;
  const mayChange = isManager && !isSelf && role !== 'organization_owner';
  const isBusy = busyId !== undefined;

  async function remove() {
    const verb = isInvited ? t('team.revoke') : tCommon('action.remove');
    const title = t(isInvited ? 'team.confirmRevoke' : 'team.confirmRemove');
    if (!(await askToConfirm(shell, { title, body: `${name} · @${username}`, verb, tone: 'danger' }))) return;
    const end = isInvited ? teamService.cancelInvitation : teamService.remove;
    await onChange(id, () => end(organizationId, person));
  }
  function copyLink() {
    void copyWithNotice(
      writeTeamInvitation({ invitationId: id, locale: locale === 'tr' ? 'tr' : 'en' }),
      t('team.copied'),
    );
  }
  const roles = [...new Set([role, ...givenRoles])].map(value => ({ value, label: t(`role.${value}`) }));
  return (
    <ListRow
      start={<MemberAvatar userId={isInvited ? undefined : id} displayName={name} size={34} imageAlt="" />}
      title={name}
      detail={[`@${username}`, isSelf && t('team.you')].filter(Boolean).join(' · ')}
      end={
        <>
          {mayChange && !isInvited ? (
            <Select
              aria-label={t('team.roleOf', { username })}
              options={roles}
              value={role}
              disabled={isBusy}
              onChange={next =>
                next !== role && void onChange(id, () => teamService.changeRole(organizationId, person, next))
              }
            />
          ) : (
            t(`role.${role}`)
          )}
          {isInvited && isManager && <IconButton icon="link" label={t('team.copy')} onClick={copyLink} />}
          {mayChange && (
            <IconButton
              icon="close"
              label={isInvited ? t('team.revoke') : tCommon('action.remove')}
              disabled={isBusy}
              onClick={() => void remove()}
            />
          )}
        </>
      }
    />
  );
}
