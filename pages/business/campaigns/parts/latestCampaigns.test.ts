/*
 * Checks that questions asked at the same time share a request, but that a lost connection reaches
 * only the one who started it.
 */
import { expect, test, vi } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createShell } from '#shell/start/createShell.ts';
import { type AdCampaignListReply, campaignService } from './campaignService.ts';
import { latestCampaigns } from './latestCampaigns.ts';

test('whoever asks while another answer is on its way doesn’t get the lost connection of that one', async () => {
  const { use } = createShell({ features: [], userId: 'ada', report: vi.fn() });
  const first = Promise.withResolvers<ServiceResult<AdCampaignListReply>>();
  const there: ServiceResult<AdCampaignListReply> = { ok: true, data: Object.create(null) };
  const list = vi.spyOn(campaignService, 'list').mockReturnValueOnce(first.promise).mockResolvedValue(there);

  // The first question starts the request and the other two wait for it. After its failure one of
  // them asks again and the last joins that second request, so three questions make two calls.
  const asked = ['first', 'menu', 'overview'].map(() => use(latestCampaigns).find('kettles'));
  first.resolve(failure('NETWORK'));
  expect(await Promise.all(asked)).toEqual([failure('NETWORK'), there, there]);
  expect(list).toHaveBeenCalledTimes(2);
});
