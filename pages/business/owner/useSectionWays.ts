import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type OwnerSectionKey, ownerSections } from './ownerSections.ts';
import { isChangedBy, isSeenBy } from './sectionRights.ts';
import type { TeamRole } from './teamRoles.ts';

/** Answers the way to a section, if somebody with this role can change something there. */
export function useSectionWays(organizationId: string, role: TeamRole | undefined) {
  const { navigation, features } = useShell();
  const changeable = features
    .entriesOf(ownerSections)
    .filter(one => isSeenBy(one, role) && isChangedBy(one, role))
    .map(({ key }) => key);
  return (section: OwnerSectionKey | undefined) =>
    section && changeable.includes(section)
      ? () => void navigation.open({ view: 'businessOwner', organizationId, section })
      : undefined;
}
