import { useMemo } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { radioText } from '../../parts/radioText.ts';
import { isOver } from '../../parts/station.ts';
import { listCandidates, mayTakeRole } from '../../parts/teamRules.ts';
import { type RadioSessionHost, radioTeam } from '../../radioTeam.ts';
import type { BroadcastProps } from '../RadioLivePanel.tsx';

const loadTeamDialog = async () => (await import('./TeamDialog.tsx')).TeamDialog;

interface RadioProductionTeamPanelProps extends BroadcastProps {
  team: Loaded<readonly RadioSessionHost[]>;
}

/** Who makes a broadcast. Those above them in the community give and take these roles. */
export function RadioProductionTeamPanel({
  station: { community, access },
  broadcast,
  team,
}: RadioProductionTeamPanelProps) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  const { id, hostUserId } = broadcast;
  const canGrow = !isOver(broadcast);
  const candidates = useMemo(() => listCandidates(access, { hostUserId }, community), [access, hostUserId, community]);
  async function takeOut(userId: string, name: string) {
    const question = { title: t('team.removeTitle', { name }), body: t('team.removeHint'), verb: t('team.remove') };
    if (!(await askToConfirm(shell, { ...question, tone: 'danger' }))) return;
    const answer = await radioTeam.removeRadioHost(id, userId);
    if (answer.ok) team.update(all => all.filter(one => one.userId !== userId));
    else pushFailure(answer.error);
  }
  function renderMember(member: RadioSessionHost) {
    const { userId, role } = member;
    const person = findPerson(shell, userId);
    const name = person?.displayName ?? t('audience.unknown');
    return (
      <li key={userId}>
        <ListRow
          start={person && <MemberAvatar member={person} size={34} imageAlt="" />}
          title={name}
          detail={t(userId === hostUserId ? 'team.planner' : `team.${role}`)}
          end={
            mayTakeRole(access, member, broadcast, community) && (
              <MenuButton
                icon="more"
                label={t('audience.more', { name })}
                items={[
                  {
                    icon: 'logout',
                    label: `${t('team.remove')}…`,
                    tone: 'danger',
                    onSelect: () => void takeOut(userId, name),
                  },
                ]}
              />
            )
          }
        />
      </li>
    );
  }
  return (
    <section>
      <GroupHeading
        action={
          canGrow &&
          candidates.size > 0 && (
            <Button
              kind="quiet"
              size="s"
              icon="plus"
              onClick={() => void shell.dialogs.open(loadTeamDialog, { sessionId: id, community, candidates, team })}
            >
              {t('team.add')}
            </Button>
          )
        }
      >
        {t('team.title')}
      </GroupHeading>
      <WhenLoaded loaded={team}>
        {all => (
          <ul className="audio-hosts">
            {[{ userId: hostUserId, role: 'host' } as const, ...all.filter(one => one.userId !== hostUserId)].map(
              renderMember,
            )}
          </ul>
        )}
      </WhenLoaded>
      {canGrow && !candidates.size && <p className="audio-hint">{t('team.hint')}</p>}
    </section>
  );
}
