import { act, fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { business_product_discussion_entries } from '#local/backend/modules/business/discussions.ts';
import { organization_members } from '#local/backend/modules/business/teams.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { workshop } from '#local/backend/world/products.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { WorkspaceNavigationProvider } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';
import { BusinessOwnerWorkspace } from '../owner/BusinessOwnerWorkspace.tsx';
import { ownBusinesses } from '../owner/ownBusinesses.ts';
import { feature } from '../questions.feature.ts';
import { endSuddenly } from '../unsaved/endSuddenly.ts';
import { QuestionInboxSection } from './QuestionInboxSection.tsx';

const world = openSmallWorld({ signedIn: 'ada', each: true });
const product_id = steadyId('product fener');
const reference = { schemaVersion: 1, kind: 'product', productId: product_id } as const;
const original_reference = { ...reference, revisionId: steadyId('revision fener'), variantId: null, countryCode: null };
const entries = () => world.db(business_product_discussion_entries);

beforeEach(() => {
  addWorkshop(world.db);
  const { organization_id } = workshop;
  world.db(organization_members).insert({ organization_id, user_id: smallPeople.ada.id, role: 'organization_owner' });
  for (const text of ['Does it dim?', 'Does it swing?']) {
    entries().insert({ kind: 'question', product_id, author_id: smallPeople.cem.id, text, original_reference });
  }
});
function show() {
  const { organization_id: organizationId, display_name: displayName, slug: publicSlug } = workshop;
  return renderInShell(
    <>
      <QuestionInboxSection business={{ organizationId, displayName, publicSlug }} onWork={() => {}} />
      <DialogLayer />
    </>,
    [],
    smallPeople.ada.id,
  );
}
async function answerFirst() {
  const [first] = await screen.findAllByRole('button', { name: 'Open question' });
  fireEvent.click(first!);
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'By half.' } });
}

test('an answer that may be published stays in sight until that is known, wherever somebody looks', async () => {
  const { unmount } = show();
  await answerFirst();
  const mend = world.trouble.loseReply('rpc/create_business_product_discussion_entry_v1');
  fireEvent.click(screen.getByRole('button', { name: 'Publish business answer' }));
  fireEvent.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Publish answer' }));
  const findRetry = () => screen.findByRole('button', { name: 'Retry the same answer' });
  await findRetry();

  fireEvent.click(screen.getByRole('radio', { name: 'Awaiting a business answer' }));
  fireEvent.click(screen.getByRole('radio', { name: 'All questions' }));
  await findRetry();
  endSuddenly(unmount);
  // By now the first list has it no longer.
  show();
  await screen.findByRole('button', { name: 'Open question' });
  mend();
  fireEvent.click(await findRetry());
  await vi.waitFor(() => expect(screen.queryByRole('textbox')).toBeNull());
  expect(entries().where({ kind: 'answer' })).toHaveLength(1);
});

test('whoever is about to answer reads that a colleague has done so', async () => {
  show();
  await answerFirst();
  const parent_id = entries().find({ text: 'Does it swing?' })!.id;
  const answer = { kind: 'answer', parent_id, acting_as: 'business', text: 'Not at all.' } as const;
  entries().insert({ ...answer, product_id, author_id: smallPeople.ben.id, original_reference });
  fireEvent.click(screen.getByRole('button', { name: 'Publish business answer' }));
  const confirmation = within(await screen.findByRole('alertdialog'));
  await confirmation.findByText('Answered by the business');
  fireEvent.click(confirmation.getByRole('button', { name: 'Keep editing' }));
  fireEvent.click(screen.getByRole('radio', { name: 'All questions' }));
  fireEvent.click(screen.getByRole('radio', { name: 'Awaiting a business answer' }));
  await screen.findByText('No longer awaiting a business answer');
  // What is begun outlives a test.
  fireEvent.click(screen.getByRole('button', { name: 'Cancel' }));
});

test('whoever is taken out of a team while they answer a customer can copy that before they go', async () => {
  const { organization_id } = workshop;
  const { shell } = renderInShell(
    <WorkspaceNavigationProvider>
      <BusinessOwnerWorkspace view="businessOwner" organizationId={organization_id} section="questions" />
    </WorkspaceNavigationProvider>,
    [feature],
    smallPeople.ada.id,
  );
  await answerFirst();
  world.db(organization_members).delete({ organization_id });
  await act(() => shell.use(ownBusinesses).look());
  const leave = await screen.findByRole('button', { name: 'Leave' });
  screen.getByDisplayValue('By half.');
  fireEvent.click(leave);
  await vi.waitFor(() => expect(screen.queryByDisplayValue('By half.')).toBeNull());
});
