import type { DialogProps } from '#shell/kernel/dialogs.ts';
import type { Load } from '#shell/kernel/feature.ts';

type ModerationAct =
  { readonly kind: 'comment'; readonly id: string } | { readonly kind: 'archive' | 'unpublish'; readonly id: string };

export interface ModerationDialogProps extends DialogProps {
  readonly act: ModerationAct;
  /** Names what it is about. */
  readonly label: string;
  /** Told the reason, once it is done. */
  onDone?(reason: string): void;
}

/** Takes down a comment or an episode, for a reason. */
export const moderationDialog: Load<ModerationDialogProps> = async () =>
  (await import('./ModerationDialog.tsx')).ModerationDialog;
