import type { SupabaseClient } from '@supabase/supabase-js';
import { legalConfig } from '#core/config/legalConfig.ts';
import {
  describeRecord,
  isSource,
  type LegalAcceptanceStatus,
  notAccepted,
  policyChanged,
  unavailable,
} from './legalAcceptanceStatus.ts';
import { mapLegalAcceptanceError } from './mapLegalAcceptanceError.ts';

/** A backend without the procedure keeps the same facts in three tables. */
export async function readOlderBackend(
  client: SupabaseClient,
  userId: string,
  signal: AbortSignal,
): Promise<LegalAcceptanceStatus> {
  const [profile, policies] = await Promise.all([
    client
      .from('profiles')
      .select('accepted_terms_version, accepted_privacy_version, terms_accepted_at, privacy_accepted_at')
      .eq('id', userId)
      .abortSignal(signal)
      .maybeSingle(),
    client
      .from('legal_policy_versions')
      .select('policy_key, current_version')
      .in('policy_key', ['terms', 'privacy'])
      .abortSignal(signal),
  ]);
  const failed = profile.error ?? policies.error;
  if (failed) return unavailable(mapLegalAcceptanceError(failed));

  const { termsVersion, privacyVersion } = legalConfig;
  const current = new Map((policies.data ?? []).map(policy => [policy.policy_key, policy.current_version]));
  if (!current.get('terms') || !current.get('privacy')) return unavailable();
  if (current.get('terms') !== termsVersion || current.get('privacy') !== privacyVersion) return policyChanged;

  const { accepted_terms_version, accepted_privacy_version, terms_accepted_at, privacy_accepted_at } =
    profile.data ?? {};
  const acceptedAt = Date.parse(terms_accepted_at);
  if (accepted_terms_version !== termsVersion || accepted_privacy_version !== privacyVersion) return notAccepted;
  if (Number.isNaN(acceptedAt) || acceptedAt !== Date.parse(privacy_accepted_at)) return notAccepted;

  const event = await client
    .from('legal_acceptance_events')
    .select('accepted_at, source')
    .match({
      user_id: userId,
      terms_version: termsVersion,
      privacy_version: privacyVersion,
      accepted_at: terms_accepted_at,
    })
    .limit(1)
    .abortSignal(signal)
    .maybeSingle();
  if (event.error) return unavailable(mapLegalAcceptanceError(event.error));
  if (!isSource(event.data?.source)) return notAccepted;
  return describeRecord({
    termsVersion,
    privacyVersion,
    acceptedAt: event.data.accepted_at,
    source: event.data.source,
  });
}
