import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { callRpcAsSessionUser } from '#core/backend/callRpcAsSessionUser.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { keysOf } from '#core/values/keysOf.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** The kinds of mail that people choose, and what holds for those who never did. */
const usual = {
  support_updates: true,
  community_updates: false,
  product_announcements: false,
  radio_podcast_updates: false,
  optional_digest: false,
  marketing_advertising: false,
};

export type EmailCategory = keyof typeof usual;
export type EmailPreferences = Readonly<Record<EmailCategory, boolean>>;

export const emailCategories = keysOf(usual);
const commercial = emailCategories.filter(category => category !== 'support_updates');

/** Of the text that people agree to when they ask for such mail. */
const consentVersion = 'newsletter-2026-11-02.1';

const readFailed = failure('EMAIL_PREFERENCES_READ_FAILED', 'The choices for emails could not be read.');
const changeFailed = failure('EMAIL_PREFERENCES_CHANGE_FAILED', 'The choices for emails could not be changed.');
const { getClient } = serviceBackend;

function readPreferences(answer: unknown): EmailPreferences | undefined {
  const row = firstRow(answer);
  if (!isRecord(row)) return undefined;
  const read = (category: EmailCategory) => {
    const value = row[category];
    return typeof value === 'boolean' ? value : usual[category];
  };
  return Object.fromEntries(emailCategories.map(category => [category, read(category)])) as EmailPreferences;
}

/** Which mails a person gets, read and changed in their name only. Those about the account's safety always come. */
export const emailPreferences = {
  getPreferences: (userId: string): Promise<ServiceResult<EmailPreferences>> =>
    ask(
      getClient,
      client => callRpcAsSessionUser(client, userId, 'get_email_preferences', {}),
      readFailed,
      readPreferences,
    ),
  updatePreferences(
    userId: string,
    category: EmailCategory,
    isWanted: boolean,
  ): Promise<ServiceResult<EmailPreferences>> {
    const patch = { [category]: isWanted, ...(isWanted && { consent_version: consentVersion }) };
    const change = (client: SupabaseClient) =>
      callRpcAsSessionUser(client, userId, 'update_email_preferences', { patch });
    return ask(getClient, change, changeFailed, readPreferences);
  },
  /** Done only if the answer says of each of them that it has ended. */
  rejectAllCommercial: (userId: string): Promise<ServiceResult<EmailPreferences>> =>
    ask(
      getClient,
      client => callRpcAsSessionUser(client, userId, 'withdraw_own_commercial_email_channel', {}),
      changeFailed,
      (answer: unknown) => {
        const row = firstRow(answer);
        const haveEnded = isRecord(row) && commercial.every(category => row[category] === false);
        return haveEnded ? readPreferences(row) : undefined;
      },
    ),
};
