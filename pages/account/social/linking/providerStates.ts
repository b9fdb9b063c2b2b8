/*
 * Lists the sign-in providers as they stand for the signed-in account. Supabase's user supplies
 * the email address and the gateway's list the dates, while either source is enough to count as
 * linked. If one of the two cannot be read, the refusal is returned instead of a list that would
 * show linked providers as missing.
 */
import { findAvailability, notConfigured } from '../flow/providerAvailability.ts';
import type { SocialSurroundings } from '../flow/socialSurroundings.ts';
import type { SocialAuthService } from '../socialAuthService.ts';
import { getProviderLabel, signInProviders } from '../socialProviders.ts';
import { listExternalIdentities, listLinked, readUser } from './signInMethods.ts';

export const createProviderStates =
  (surroundings: SocialSurroundings): SocialAuthService['getAccountProviderStates'] =>
  async () => {
    const client = surroundings.getClient();
    if (!client) return notConfigured;
    const signedIn = await readUser(client, 'Sign in again to review connected providers.');
    if (!signedIn.ok) return signedIn;
    const listed = await listExternalIdentities(client);
    if (!listed.ok) return listed;
    const { data: external } = listed;
    const { user } = signedIn.data;
    const connected = listLinked(user, external);
    const states = signInProviders.map(provider => {
      const { enabled, reason = null } = findAvailability(surroundings, provider);
      const label = getProviderLabel(provider);
      const linked = connected.includes(provider);
      // A provider known only to the gateway has no identity here, so its address stays undefined
      // although it is linked.
      const { email } = user.identities?.find(identity => identity.provider === provider)?.identity_data ?? {};
      const known = external.find(identity => identity.provider === provider);
      // For a linked provider the reason tells of the connection, even where findAvailability gave
      // another one.
      return {
        provider,
        label,
        available: enabled,
        linked,
        address: typeof email === 'string' ? email : undefined,
        reason: linked ? `${label} is connected to this Corvela account.` : reason,
        linkedAt: known?.linked_at ?? null,
        lastUsedAt: known?.last_used_at ?? null,
      };
    });
    return { ok: true, data: states };
  };
