import { showSavedCommunity } from '#shell/actions/communities.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { CommunitySettingsEditor } from './CommunitySettingsEditor.tsx';

/** The settings editor within a community's management. */
export function SettingsSection({ community, access, setUnsaved }: ManagementSectionProps) {
  const shell = useShell();
  return (
    <CommunitySettingsEditor
      key={community.id}
      community={community}
      access={access}
      onUpdated={record => shell.userId === access.userId && showSavedCommunity(shell, record)}
      onUnsaved={setUnsaved}
    />
  );
}
