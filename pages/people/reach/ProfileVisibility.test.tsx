/*
 * Has the server refuse a privacy change, flips the Location switch, and expects one error toast
 * and a switch that is still on.
 */
import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { ProfileVisibility } from './ProfileVisibility.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('whoever wants to hide something reads that it still shows when nobody has taken their choice', async () => {
  const pushToast = vi.spyOn(toasts, 'pushToast');
  world.trouble.refuse('rpc/update_profile_privacy_v3', 500);
  renderInShell(<ProfileVisibility>{null}</ProfileVisibility>, [], smallPeople.ada.id);
  fireEvent.click(await screen.findByRole('switch', { name: /^Location/ }));
  // The refusal arrives later, hence the waiting. Comparing the whole list of calls also rules out
  // a success toast beside the error.
  await vi.waitFor(() =>
    expect(pushToast.mock.calls).toEqual([[expect.stringMatching(/Your old choice stays/), 'error']]),
  );
  // The switch is drawn from the service's settings and not from the click, so a refused change
  // leaves it checked.
  expect(screen.getByRole('switch', { name: /^Location/, checked: true })).toBeTruthy();
});
