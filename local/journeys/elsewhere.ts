import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import type { Backend } from '../backend/core/startBackend.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';

/** Signs somebody in at another device, of which only what they do there is seen. */
export async function signInElsewhere(backend: Backend, name: keyof typeof smallPeople): Promise<SupabaseClient> {
  const client = createClient(backend.address, backend.publicKey, { auth: { storageKey: name } });
  await client.auth.signInWithPassword(smallPeople[name]);
  return client;
}

interface Place {
  channel?: string;
  /** The message that it answers. */
  answered?: string;
}

/** Writes a message from there. Answers its id. */
export async function sayElsewhere(
  client: SupabaseClient,
  message_body: string,
  { channel = small.general, answered }: Place = {},
): Promise<string> {
  const { data } = await client.rpc('send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id: channel,
    message_body,
    target_reply_to_message_id: answered,
  });
  return data[0].id;
}
