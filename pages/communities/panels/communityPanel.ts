import type { DialogProps } from '#shell/kernel/dialogs.ts';
import type { Load } from '#shell/kernel/feature.ts';

/**
 * What a community offers the person who looks at it: its management, its menu, or a preview. Open it with
 * `shell.dialogs.open(communityPanel, { communityId })`. It closes by itself when the person goes elsewhere.
 */
export const communityPanel: Load<DialogProps & { communityId: string }> = async () =>
  (await import('./dialogs/CommunityPanel.tsx')).CommunityPanel;
