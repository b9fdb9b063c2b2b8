/*
 * Runs the sponsoring service against the local sample backend. One agreement is put straight into
 * its table, then read by ada, who may see it, and by cem, who may not.
 */
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { sponsored_live_agreements } from '#local/backend/modules/creator/sponsoredLive.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createSponsoringService } from './sponsoringService.ts';

const world = openSmallWorld();
/**
 * Both share one world, so they ask about the same row and differ only in who asks.
 */
const serviceOf = (name: 'ada' | 'cem') => createSponsoringService(sampleBackend(world[name]));

test('a business sees how far a creator is with its offer, and nobody else does', async () => {
  const offer = { organization_id: small.business, creator_id: smallPeople.ben.id, subject: 'Tea' };
  // The offer is inserted without a status, and CREATOR_REVIEW is expected of it below.
  const { id } = world.db(sponsored_live_agreements).insert(offer);
  expect(dataOf(await serviceOf('ada').getBusinessCampaignSummary(small.business))).toMatchObject({
    draftCampaigns: 0,
    agreementIds: [id],
  });
  expect(dataOf(await serviceOf('ada').getSponsoredLiveReadiness(id))).toMatchObject({
    agreementStatus: 'CREATOR_REVIEW',
    subject: 'Tea',
  });
  // A refusal comes back as a result, not as an exception. Knowing the id of an agreement must not
  // be enough to read it.
  expect(await serviceOf('cem').getBusinessCampaignSummary(small.business)).toMatchObject({ ok: false });
  expect(await serviceOf('cem').getSponsoredLiveReadiness(id)).toMatchObject({ ok: false });
});
