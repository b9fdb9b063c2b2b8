import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { PlanBadgeToggle } from './PlanBadgeToggle.tsx';
import { profileScreenService } from './profileScreenService.ts';

openSmallWorld({ signedIn: 'ada' });

test('of three quick presses the last one shows, though the first is refused', async () => {
  const { id } = smallPeople.ada;
  const pushToast = vi.spyOn(toasts, 'pushToast');
  const first = Promise.withResolvers<ServiceResult>();
  const setBadge = vi.spyOn(profileScreenService, 'setBadge').mockResolvedValue({ ok: true, data: true });
  setBadge.mockReturnValueOnce(first.promise);
  renderInShell(<PlanBadgeToggle userId={id} />, [], id);
  const plan = await screen.findByRole('switch', { checked: true });
  for (const _ of 'abc') fireEvent.click(plan);
  expect(setBadge.mock.calls).toEqual([[false], [true], [false]]);
  first.resolve(failure('PROFILE_CHANGE_FAILED'));
  await vi.waitFor(() => expect(pushToast).toHaveBeenCalled());
  await act(async () => {});
  expect(plan.ariaChecked).toBe('false');
});
