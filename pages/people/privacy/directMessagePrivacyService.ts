import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { SafetyCenterSettings } from './safetyCenterSettings.ts';
import { userSafetyCenterService } from './userSafetyCenterService.ts';

/** Who may begin a direct conversation. The server's word decides; the safety record repeats it. */
type DirectMessagePrivacy = 'everyone' | 'friends' | 'no_one';

const mirrored: Record<DirectMessagePrivacy, SafetyCenterSettings['whoCanDmMe']> = {
  everyone: 'everyone',
  friends: 'friends_only',
  no_one: 'nobody',
};
const isPrivacy = (value: unknown): value is DirectMessagePrivacy => typeof value === 'string' && value in mirrored;

const readFailed = failure('PRIVACY_READ_FAILED', 'Nobody could say who may begin a conversation.');
const changeFailed = failure('PRIVACY_CHANGE_FAILED', 'Who may begin a conversation could not be changed.');
const { getClient } = serviceBackend;

function createDirectMessagePrivacyService(shell: Shell) {
  const safety = shell.use(userSafetyCenterService);
  const inTurn = createTaskQueues();

  function getLocalPrivacy(): DirectMessagePrivacy {
    const { whoCanDmMe } = safety.getSnapshot();
    if (whoCanDmMe === 'nobody') return 'no_one';
    return whoCanDmMe === 'friends_only' ? 'friends' : 'everyone';
  }

  function keep(privacy: DirectMessagePrivacy): void {
    const whoCanDmMe = mirrored[privacy];
    if (safety.getSnapshot().whoCanDmMe !== whoCanDmMe) safety.updateSettings({ whoCanDmMe });
  }

  async function change(next_privacy: DirectMessagePrivacy): Promise<ServiceResult> {
    // It waited for earlier changes, and whoever has signed in meanwhile has made none.
    if (shell.hasEnded) return changeFailed;
    const request = (client: SupabaseClient) => client.rpc('update_direct_message_privacy', { next_privacy });
    return ask(getClient, request, changeFailed, isDone => isDone === true || undefined);
  }

  return {
    getLocalPrivacy,
    /** What the server says. Until it has answered, the local value is only a guess. */
    getPrivacy: (): Promise<ServiceResult<DirectMessagePrivacy>> =>
      inTurn('own', async () => {
        const answer = await ask(
          getClient,
          client => client.rpc('get_direct_message_privacy'),
          readFailed,
          (privacy: unknown) => (isPrivacy(privacy) ? privacy : undefined),
        );
        if (answer.ok) keep(answer.data);
        return answer;
      }),
    updatePrivacy: (privacy: DirectMessagePrivacy): Promise<ServiceResult> =>
      inTurn('own', async () => {
        const answer = await change(privacy);
        if (answer.ok) keep(privacy);
        return answer;
      }),
  };
}

export const directMessagePrivacyService = kept('directMessagePrivacyService', createDirectMessagePrivacyService);
