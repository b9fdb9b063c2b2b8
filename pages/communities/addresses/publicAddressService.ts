/*
 * Asks the backend about public addresses, changes them and tells the rest of the app when they
 * may have changed. Replies arrive as unknown data and are checked member by member before they
 * become typed results; what doesn't fit turns into a failure or a cautious default. Current
 * community slugs go to the shared `communitySlugs` as they are learned. A successful change is
 * announced by a window event, and so is each realtime update that a subscription receives.
 */
import { ask } from '#core/backend/ask.ts';
import { createProcedureCalls } from '#core/backend/createProcedureCalls.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { communitySlugs } from '#core/identifiers/communitySlugs.ts';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { HANDLE_AVAILABILITY_STATES, inspectPublicSlug } from '#core/identifiers/publicIdentifier.ts';
import { readRenameLimits } from '#core/identifiers/renameLimits.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { CommunityPublicAddress, PublicAddresses, PublicAddressResolution } from './publicAddress.ts';

/**
 * 'non-member' is left out because it is the fallback in `resolve`: a missing or unfamiliar word
 * from the backend never makes anybody a member.
 */
const relations: readonly PublicAddressResolution['relation'][] = ['member', 'pending-request', 'invited', 'blocked'];
const unavailable = failure('SLUG_UNAVAILABLE', 'The backend did not answer about an address.');
const toRecord = (reply: unknown) => (isRecord(reply) ? reply : undefined);

/** Nothing is kept: joining and leaving change what an address answers. */
export function createPublicAddressService({ getClient }: Pick<ServiceBackend, 'getClient'>): PublicAddresses {
  const call = createProcedureCalls({ getClient }, unavailable);

  async function communityAddress(communityId: string) {
    const community = { target_community_id: communityId };
    const answer = await call('get_community_public_address_v1', community, toAddress);
    // This also runs when `findNew` reads the address after a change, so the slug remembered is
    // the one the backend reports.
    if (answer.ok) communitySlugs.remember(communityId, answer.data.slug);
    return answer;
  }
  async function eventAddress(eventId: string) {
    const answer = await ask(
      getClient,
      client => client.rpc('get_event_public_address_v1', { target_event_id: eventId }),
      unavailable,
      toRecord,
    );
    if (!answer.ok) return answer;
    // What remains in `rest` still holds the rename limits, `canChange`, `oldSlug` and the
    // community's name, which are read from it below.
    const { slug, communitySlug, communityId, code, ...rest } = answer.data;
    // Events of a community without an address have none either.
    if (code === 'NOT_FOUND') return failure(code);
    // Both slugs are needed to build the link. Without either, the reply counts as no answer.
    if (typeof slug !== 'string' || typeof communitySlug !== 'string') return unavailable;
    communitySlugs.remember(String(communityId), communitySlug);
    const url = buildPublicUrl({ kind: 'event', communitySlug, eventSlug: slug });
    const communityName = toText(rest.communityName) ?? '';
    return { ok: true, data: { url, slug, communitySlug, communityName, ...readChange(rest) } } as const;
  }
  /** Whoever asks for an address that they have by now would be told to wait for weeks. */
  async function findNew(
    address: Promise<ServiceResult<{ slug: string }>>,
    slug: string,
  ): Promise<ReturnType<typeof toRecord>> {
    const now = await address;
    // An empty record stands for “the change has happened”, and undefined for “not known to have
    // happened”. A failed read gives undefined too.
    return now.ok && now.data.slug === slug ? {} : undefined;
  }

  return {
    async resolve({ communitySlug, eventSlug }) {
      const community = inspectPublicSlug(communitySlug, 'COMMUNITY_SLUG');
      const event = eventSlug === undefined ? undefined : inspectPublicSlug(eventSlug, 'EVENT_SLUG');
      // A slug that can't be valid is unknown without asking. This also holds for a bad event slug
      // in a good community.
      if (!community.valid || event?.valid === false) return { status: 'unknown' };
      const reply = await getClient()?.rpc('resolve_public_address_v1', {
        community_slug: community.normalized,
        event_slug: event?.normalized ?? null,
      });
      // No client, an error or a reply of another shape says nothing about the address, so it
      // isn't called unknown. Only a proper reply with a status other than 'OK' does that.
      if (!reply || reply.error || !isRecord(reply.data)) return { status: 'unreachable' };
      const { status, communityId, eventId, canonicalSlug, relation, projection } = reply.data;
      if (status !== 'OK' || typeof communityId !== 'string') return { status: 'unknown' };
      // After a former address the canonical slug differs from the one asked for, and it is the
      // one to remember.
      if (typeof canonicalSlug === 'string') communitySlugs.remember(communityId, canonicalSlug);
      return {
        status: 'found',
        communityId,
        eventId: typeof eventId === 'string' ? eventId : null,
        relation: relations.find(word => word === relation) ?? 'non-member',
        projection: isRecord(projection) ? projection : {},
      };
    },

    async checkAvailability(namespace, text, communityId) {
      const { code, normalized } = inspectPublicSlug(text, namespace);
      // Text that fails the inspection gets its own code as the answer, with no request.
      if (code !== 'OK') return code;
      const question = {
        target_namespace: namespace,
        requested_slug: normalized,
        scope_community_id: communityId ?? null,
      };
      const answer = await ask(
        getClient,
        client => client.rpc('check_public_slug_availability_v1', question),
        unavailable,
        toRecord,
      );
      // A failed request and a status that isn't in the list both end as 'UNKNOWN', so callers
      // never have to handle an error here.
      return (answer.ok && HANDLE_AVAILABILITY_STATES.find(word => word === answer.data.status)) || 'UNKNOWN';
    },

    communityAddress,
    eventAddress,

    async changeCommunity(communityId, slug) {
      const change = { target_community_id: communityId, requested_slug: slug };
      const changed = await call('change_community_public_slug_v1', change, toRecord);
      // `findNew` is wrapped in a function so that the address is read only if `settleOnce` calls
      // it, after the change was tried. It compares with `slug` exactly, so callers should pass
      // the normalized form.
      const answer = await settleOnce(changed, () => findNew(communityAddress(communityId), slug));
      if (!answer.ok) return answer;
      // The slug is remembered before the announcement, so that listeners already find the new
      // one.
      communitySlugs.remember(communityId, slug);
      tellChange({ communityId });
      return answer;
    },

    async changeEvent(eventId, slug) {
      const change = { target_event_id: eventId, requested_slug: slug };
      const changed = await call('change_event_public_slug_v1', change, toRecord);
      const answer = await settleOnce(changed, () => findNew(eventAddress(eventId), slug));
      if (answer.ok) tellChange({ communityId: answer.data.communityId, eventId });
      return answer;
    },

    subscribe(communityId, onChange) {
      const client = getClient();
      // Without a client there is nothing to end, but callers still get a function to call.
      if (!client) return () => {};
      return uniqueRealtimeSubscription(
        client,
        'public-address',
        communityId,
        channel => {
          // Only updates of rows are listened to, so a new or deleted event doesn't call
          // `onChange`. A return to the channel does, because updates may have been missed in
          // between.
          const update = { event: 'UPDATE', schema: 'public' } as const;
          const community = { ...update, table: 'communities', filter: `id=eq.${communityId}` };
          const events = { ...update, table: 'community_events', filter: `community_id=eq.${communityId}` };
          channel.on('postgres_changes', community, () => {
            // The announcement comes before the callback here and for events, so what others hold
            // is marked as outdated before the subscriber loads again.
            tellChange({ communityId });
            onChange();
          });
          channel.on('postgres_changes', events, ({ new: event }) => {
            tellChange({ communityId, eventId: event.id });
            onChange();
          });
        },
        { onJoined: (_, isReturn) => isReturn && onChange() },
      );
    },
  };
}

/**
 * Blank text counts as missing, but other text is returned untrimmed: '  ' gives null, ' sky '
 * stays ' sky '.
 */
const toText = (value: unknown) => (typeof value === 'string' && value.trim() ? value : null);

/** What is known of the pages behind these addresses may no longer hold. */
function tellChange(detail: { readonly communityId?: unknown; readonly eventId?: unknown }): void {
  dispatchEvent(new CustomEvent('zuvan:public-address-changed', { detail }));
}

/**
 * `canChange` must be exactly true: a missing member or the text 'true' gives false.
 */
const readChange = (reply: Readonly<Record<string, unknown>>) => ({
  ...readRenameLimits(reply),
  canChange: reply.canChange === true,
  oldSlug: toText(reply.oldSlug),
});

function toAddress(reply: Readonly<Record<string, unknown>>): CommunityPublicAddress {
  return { slug: toText(reply.slug) ?? '', ...readChange(reply) };
}

export const publicAddressService = createPublicAddressService(serviceBackend);
