import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { settingsSchemaVersion } from '../document/normalizeSettingsDocument.ts';
import type { AccountRow } from './accountRow.ts';

/** Who is signed in, as the backend has confirmed it. */
export interface AccountAccess {
  client: SupabaseClient;
  userId: string;
  token: string;
}

const columns = 'theme_mode,preferred_locale,preferred_locale_mode,notification_settings';

/** Null for an account that has never stored any settings. Raises the backend's refusal. */
export async function readAccountRow({ client, userId, token }: AccountAccess): Promise<AccountRow | null> {
  const read = (wanted: string) =>
    client
      .from('user_settings')
      .select(wanted)
      .eq('user_id', userId)
      .setHeader('Authorization', `Bearer ${token}`)
      .maybeSingle<AccountRow>();
  const { data, error } = await read(`${columns},translation_settings`);
  if (lacksTranslation(error)) return (await read(columns).throwOnError()).data;
  if (error) throw error;
  return data;
}

/** Answers whether the translation settings were stored as well. Raises the backend's refusal. */
export async function writeAccountRow(
  { client, userId, token }: AccountAccess,
  { translation_settings, ...row }: AccountRow,
): Promise<boolean> {
  const stamp = { user_id: userId, schema_version: settingsSchemaVersion, updated_at: new Date().toISOString() };
  const write = (values: object) =>
    client
      .from('user_settings')
      .upsert({ ...stamp, ...values }, { onConflict: 'user_id' })
      .setHeader('Authorization', `Bearer ${token}`);
  const { error } = await write({ ...row, translation_settings });
  if (lacksTranslation(error)) {
    await write(row).throwOnError();
    return false;
  }
  if (error) throw error;
  return true;
}

const lacksTranslation = (error: PostgrestError | null) =>
  error !== null && ['PGRST204', '42703'].includes(error.code) && /\btranslation_settings\b/i.test(error.message);
