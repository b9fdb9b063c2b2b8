import { expect, test } from 'vitest';
import { diagnosticsService } from '#core/diagnostics/diagnosticsService.ts';
import { describeWhereabouts } from './describeWhereabouts.ts';
import { createNavigation } from './navigation.ts';

test('what people send us about a failure says where they were', async () => {
  const navigation = createNavigation();
  const told = () => diagnosticsService.getSnapshot().serviceStatus;
  const stop = describeWhereabouts({ navigation });
  await navigation.open({ view: 'communityHome', communityId: 'kelpwick' });
  expect(told()).toMatchObject({
    authState: 'signed_in',
    activeView: 'communityHome',
    activeCommunityId: 'kelpwick',
    activeChannelId: null,
  });
  stop();
  expect(told()).toMatchObject({ authState: 'signed_out', activeCommunityId: null });
});
