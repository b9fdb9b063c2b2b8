import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { Translator } from '#i18n/locales/messages.ts';

/** Whoever doesn't want to be disturbed is told of in conversations as busy. */
export const presenceStatusLabel = (t: Translator<'messaging'>, status: WorkspaceMember['status']): string =>
  t(status === 'dnd' ? 'status.busy' : `presence.${status}`);
