import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type OwnerSectionKey, ownerSections } from './ownerSections.ts';
import { type TeamRole, teamRoles } from './teamRoles.ts';

/** Answers the way to a section, if somebody with this role can change something there. */
export function useSectionWays(organizationId: string, role: TeamRole) {
  const { navigation, features } = useShell();
  const changeable = features
    .entriesOf(ownerSections)
    .filter(({ roles = teamRoles, editors = roles }) => roles.includes(role) && editors.includes(role))
    .map(({ key }) => key);
  return (section: OwnerSectionKey | undefined) =>
    section && changeable.includes(section)
      ? () => void navigation.open({ view: 'businessOwner', organizationId, section })
      : undefined;
}
