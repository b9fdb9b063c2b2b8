import type { SupabaseClient } from '@supabase/supabase-js';
import { isAvatarPath } from '#contract/exchanges/callExchanges.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { IncomingVoiceCall } from '../callInvitations.ts';

export interface IncomingCaller {
  readonly id: string;
  readonly name: string;
  readonly username?: string | undefined;
  readonly avatarUrl?: string | undefined;
  readonly avatarPath?: string | undefined;
  readonly avatarUpdatedAt?: string | undefined;
}

interface Needs {
  getClient(): SupabaseClient | null;
  findPerson(userId: string): WorkspaceMember | undefined;
  findPicture(userId: string): Promise<string | null | undefined>;
}

const pictureLifetime = 900;

/** Who calls, by the word of the backend: the invitation comes from the caller, who may claim any name. */
export async function resolveIncomingCaller(
  { caller, room }: IncomingVoiceCall,
  { getClient, findPerson, findPicture }: Needs,
): Promise<IncomingCaller> {
  const client = getClient();
  const told = room.kind === 'direct' && client ? await askBackend(client, room.callId, caller.id) : undefined;
  if (told) return { ...told, name: told.name || caller.name };
  const { id, name, avatarUrl } = caller;
  const member = findPerson(id);
  if (!member) return { id, name, avatarUrl };
  return {
    id,
    name: member.displayName || name,
    username: member.username || undefined,
    avatarUrl: (await findPicture(id)) ?? undefined,
  };
}

async function askBackend(
  client: SupabaseClient,
  callId: string,
  callerId: string,
): Promise<IncomingCaller | undefined> {
  const { data } = await client.rpc('resolve_incoming_call_caller_profile', { target_call_id: callId });
  const row = firstRow<unknown>(data);
  if (!isRecord(row) || row.user_id !== callerId) return undefined;
  const read = (name: string) => {
    const value = row[name];
    return (typeof value === 'string' && value.trim()) || undefined;
  };
  const avatarPath = read('avatar_path');
  const signed = avatarPath
    ? await client.storage.from('profile-media').createSignedUrl(avatarPath, pictureLifetime)
    : undefined;
  return {
    id: callerId,
    name: read('display_name') ?? '',
    username: read('username'),
    avatarUrl: signed?.data?.signedUrl ?? read('avatar_url'),
    // The host knows only where pictures lay before, and would refuse the whole call.
    avatarPath: avatarPath && isAvatarPath(avatarPath) ? avatarPath : undefined,
    avatarUpdatedAt: read('avatar_updated_at'),
  };
}
