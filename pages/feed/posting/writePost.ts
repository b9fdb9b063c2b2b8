import type { Shell } from '#shell/kernel/shell.ts';

/** What somebody adds their own words to. */
export interface QuotedPost {
  readonly messageId: string;
  /** As it stands in the field when the dialog opens. */
  readonly text: string;
}

/** Lets the person write a post for the home feeds. */
export const writePost = ({ dialogs }: Shell, quoted?: QuotedPost): void =>
  void dialogs.open(async () => (await import('./HomePostComposer.tsx')).HomePostComposer, { quoted });
