import { useState } from 'react';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { roleDisplayName } from '#communities/rules/roleDisplayName.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { radioText } from '../../parts/radioText.ts';
import { type RadioHostRole, type RadioSessionHost, radioTeam } from '../../radioTeam.ts';

interface TeamDialogProps {
  sessionId: string;
  community: WorkspaceCommunity;
  /** Whom the person may give which role. */
  candidates: ReadonlyMap<RadioHostRole, readonly string[]>;
  team: Loaded<readonly RadioSessionHost[]>;
  onClose(): void;
}

/** Gives somebody a part in a broadcast, or another one than they have. */
export function TeamDialog({ sessionId, community, candidates, team, onClose }: TeamDialogProps) {
  const { t } = radioText.useTexts();
  const { t: tMessaging } = useTranslation('messaging');
  const shell = useShell();
  const roles = [...candidates.keys()];
  const [role, setRole] = useState(roles[0]!);
  const people = candidates.get(role) ?? [];
  const [chosenId, choose] = useState<string | null>(null);
  const userId = people.find(one => one === chosenId) ?? null;

  function toOption(value: string) {
    const { role: held } = getCommunityAccess(value, community);
    const person = findPerson(shell, value);
    const hint = [person && `@${person.username}`, held && roleDisplayName(held, tMessaging)]
      .filter(Boolean)
      .join(' · ');
    return { value, label: person?.displayName ?? t('audience.unknown'), hint };
  }
  async function assign() {
    const answer = await radioTeam.assignRadioHost(sessionId, { userId: userId!, role });
    if (answer.ok) team.reload();
    return answer;
  }
  return (
    <FormDialog
      title={t('team.add')}
      verb={t('team.addVerb')}
      isComplete={userId !== null}
      onClose={onClose}
      onSubmit={assign}
    >
      <Field label={t('team.role')}>
        <Select options={roles.map(value => ({ value, label: t(`team.${value}`) }))} value={role} onChange={setRole} />
      </Field>
      <Field label={t('team.person')} required>
        <Select options={people.map(toOption)} value={userId} onChange={choose} placeholder={t('team.choose')} />
      </Field>
    </FormDialog>
  );
}
