import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { business_presentations } from '#local/backend/modules/business/presentations.ts';
import { addKettle } from '#local/backend/world/addKettle.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { endSuddenly } from '../unsaved/endSuddenly.ts';
import { PresentationEditor } from './PresentationEditor.tsx';

const world = openSmallWorld({ signedIn: 'ada', each: true });
const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));
const write = (name: string, value: string) => fireEvent.change(screen.getByLabelText(name), { target: { value } });
const stored = () => world.db(business_presentations).get(small.business)!;

function show() {
  const business = { organizationId: small.business, displayName: 'Small Kettles', publicSlug: 'small-kettles' };
  const asked = { onWork: vi.fn(), onChanged: vi.fn() };
  const { unmount } = renderInShell(<PresentationEditor business={business} {...asked} />, [], smallPeople.ada.id);
  return { ...asked, unmount };
}

test('what is typed stays until it is stored, and can be handed in only then', async () => {
  addKettle(world.db);
  const { onWork } = show();
  await press('Add product');
  write('Headline', 'It sings.');
  write('Short highlights', 'Steel, , Two litres,');
  const mend = world.trouble.refuse('rpc/save_business_profile_presentation_draft_v1', 503);
  await press('Save');
  await screen.findByRole('alert');
  expect(onWork).toHaveBeenLastCalledWith({ dirty: true, pending: false });
  mend();
  await press('Save');
  await screen.findByRole('button', { name: 'Submit for review' });
  expect(stored().content.slides).toMatchObject([{ headline: 'It sings.', chips: ['Steel', 'Two litres'] }]);
  expect(onWork).toHaveBeenLastCalledWith({ dirty: false, pending: false });
});

test('what was saved without anybody hearing of it counts as saved as soon as it is read', async () => {
  addKettle(world.db);
  const { onWork } = show();
  await press('Add product');
  write('Short highlights', 'Steel, ');
  const mend = world.trouble.loseReply('rpc/save_business_profile_presentation_draft_v1');
  await press('Save');
  await waitFor(() => expect(onWork).toHaveBeenLastCalledWith({ dirty: false, pending: false }));
  mend();
  expect(screen.queryByRole('alert')).toBeNull();
});

test('whoever was slower decides whose words count', async () => {
  addKettle(world.db);
  const { unmount } = show();
  await press('Add product');
  write('Headline', 'Mine');
  endSuddenly(unmount);
  show();
  await screen.findByRole('button', { name: 'Discard edits' });
  world.db(business_presentations).update({ organization_id: small.business }, { version: 5 });
  await press('Save');
  await press('Keep mine');
  await press('Save');
  await waitFor(() => expect(stored()).toMatchObject({ version: 6, content: { slides: [{ headline: 'Mine' }] } }));
});

test('without a product there is nothing to show yet', async () => {
  show();
  await screen.findByText('Publish a product first');
});
