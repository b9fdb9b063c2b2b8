import type { DialogProps } from '#shell/kernel/dialogs.ts';
import type { Load } from '#shell/kernel/feature.ts';
import type { ManagementSectionId } from '../management/managementSection.ts';

export interface CommunityPanelProps extends DialogProps {
  readonly communityId: string;
  /** Where those begin who look after the community; otherwise with the overview. */
  readonly section?: ManagementSectionId | undefined;
  /** Where in that section. */
  readonly part?: string | undefined;
}

/**
 * What a community offers the person who looks at it: its management, its menu, or a preview. Open it with
 * `shell.dialogs.open(communityPanel, { communityId })`. It closes by itself when the person goes elsewhere.
 */
export const communityPanel: Load<CommunityPanelProps> = async () =>
  (await import('./dialogs/CommunityPanel.tsx')).CommunityPanel;
