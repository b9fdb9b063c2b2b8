import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { slot } from '#shell/kernel/slot.ts';

/** People whom the person knows from elsewhere than the communities: friends first, then partners of conversations. */
export const acquaintances = slot<(userId: string, shell: Shell) => WorkspaceMember | undefined>('acquaintances');
