import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { SETTINGS_SCHEMA_VERSION } from '../document/normalizeSettingsDocument.ts';
import type { AccountRow, FoundAccountRow } from './accountRow.ts';

/** Who is signed in, as the backend has confirmed it. */
export interface AccountAccess {
  client: SupabaseClient;
  userId: string;
  token: string;
}

const columns = 'theme_mode,preferred_locale,preferred_locale_mode,notification_settings,updated_at';

/** Null for an account that has never stored any settings. Raises the backend's refusal. */
export async function readAccountRow({ client, userId, token }: AccountAccess): Promise<FoundAccountRow | null> {
  const read = (wanted: string) =>
    client
      .from('user_settings')
      .select(wanted)
      .eq('user_id', userId)
      .setHeader('Authorization', `Bearer ${token}`)
      .maybeSingle<FoundAccountRow>();
  const { data, error } = await read(`${columns},translation_settings`);
  if (lacksTranslation(error)) return (await read(columns).throwOnError()).data;
  if (error) throw error;
  return data;
}

/**
 * Writes in place of what was found, or of whatever is there. Answers whether the translation settings were stored as well,
 * and nothing when another device has written since: then nothing was stored. Raises the backend's refusal.
 */
export async function writeAccountRow(
  { client, userId, token }: AccountAccess,
  { translation_settings, ...row }: AccountRow,
  found: FoundAccountRow | null,
): Promise<boolean | undefined> {
  const stamp = { user_id: userId, schema_version: SETTINGS_SCHEMA_VERSION, updated_at: new Date().toISOString() };
  const write = (values: object) => {
    const table = client.from('user_settings');
    const next = { ...stamp, ...values };
    const writing = found
      ? table.update(next).match({ user_id: userId, updated_at: found.updated_at })
      : table.upsert(next, { onConflict: 'user_id' });
    return writing.select('user_id').setHeader('Authorization', `Bearer ${token}`);
  };
  const isStored = (rows: readonly unknown[]) => !found || rows.length > 0;
  const { data, error } = await write({ ...row, translation_settings });
  if (lacksTranslation(error)) return isStored((await write(row).throwOnError()).data) ? false : undefined;
  if (error) throw error;
  return isStored(data) ? true : undefined;
}

const lacksTranslation = (error: PostgrestError | null) =>
  error !== null && ['PGRST204', '42703'].includes(error.code) && /\btranslation_settings\b/i.test(error.message);
