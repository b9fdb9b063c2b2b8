/*
 * Has Ben report a product and a comment on it, and Dora decide both cases at the operator's desk.
 * Her decisions have to show on Ben's page, which stays open on the comments through both tests.
 * The second test goes on from the hidden comment of the first and undoes that decision while the
 * reply to it gets lost.
 */
import { test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { business_product_discussion_entries } from '../backend/modules/business/discussions.ts';
import { addWorkshop } from '../backend/world/build/addWorkshop.ts';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { say } from './conversation.ts';
import { journey } from './journey.ts';

const rudeWorkshop = seed(({ db }) => {
  addWorkshop(db);
  // The ids come from fixed names, so the comment can point at the product of the workshop without
  // looking it up. The workshop is added first.
  const product_id = steadyId('product fener');
  const shown = { productId: product_id, revisionId: steadyId('revision fener'), variantId: null, countryCode: null };
  db(business_product_discussion_entries).insert({
    kind: 'comment',
    product_id,
    author_id: smallPeople.ada.id,
    text: 'Ugly lamp',
    original_reference: { schemaVersion: 1, kind: 'product', ...shown },
  });
});
/** Nobody has agreed yet how comments on a product are read. */
const { ben, dora, backend } = await journey({
  people: ['ben', 'dora'],
  channel: 'general',
  seeds: [rudeWorkshop],
  agreed: false,
});
/**
 * Shared by both tests, which watch it vanish from Ben's window and come back.
 */
const comment = ben.page.getByText('Ugly lamp');

async function openCase(desk: RegExp, name: string) {
  await dora.page.getByRole('button', { name: desk }).click();
  await dora.page.getByRole('button', { name }).click();
}
/**
 * Returns when the dialog has closed. That does not show that the decision has reached anybody, so
 * callers wait for its effect themselves.
 */
async function decide(decision: string, reason: string) {
  await dora.page.getByRole('complementary').getByRole('button', { name: decision }).click();
  await dora.page.getByRole('dialog').getByRole('textbox').fill(reason);
  await dora.page.getByRole('button', { name: 'Confirm decision' }).click();
  await dora.page.getByRole('dialog').waitFor({ state: 'detached' });
}

test('Ben reports a lamp and what is said about it, and an operator hides the one and dismisses the other', async () => {
  await say(dora, 'https://corvela.example/business/@atolye-isik/products/fener');
  await ben.page.getByRole('link', { name: /fener/ }).click();
  // The same locator serves both reports, which is why the first dialog is closed before the
  // second opens.
  const report = ben.page.getByRole('dialog');
  await ben.page.getByRole('button', { name: 'Report product' }).click();
  await report.getByLabel('Report reason').fill('It bites');
  await report.getByRole('button', { name: 'Send report' }).click();
  await report.getByRole('button', { name: 'Close', exact: true }).click();
  await ben.page.getByRole('tab', { name: /^Comments/ }).click();
  await comment.hover();
  await ben.page.getByRole('button', { name: 'Report content' }).click();
  await report.getByLabel('Report reason').fill('Unkind');
  await report.locator('button[type=submit]').click();
  await report.getByRole('button', { name: 'Close', exact: true }).click();

  await dora.page.getByRole('button', { name: 'Operations center' }).click();
  await openCase(/^Discussion moderation/, 'Ugly lamp');
  await decide('Hide content', 'Unkind indeed');
  // Ben does nothing to bring this about, so his page gets up to 40 seconds to follow.
  await comment.waitFor({ state: 'detached', timeout: 40_000 });
  await openCase(/^Product report reviews/, 'It bites');
  await decide('Dismiss case', 'Lamps don’t');
  await dora.page.getByText('No decision is currently available for this case, or the case is closed.').waitFor();
});

test('the operator undoes a mistake, finds after a restart that nobody knows whether that worked, and makes sure', async () => {
  // The request is carried out, but its reply does not come back. The comment returns to Ben's
  // page, while Dora's window cannot tell and offers to retry.
  const mend = backend.trouble.loseReply('rpc/moderate_root_business_product_discussion_entry_v1');
  await openCase(/^Discussion moderation/, 'Ugly lamp');
  await decide('Remove this hide', 'It is about the lamp');
  await comment.waitFor({ timeout: 40_000 });
  const again = () => dora.page.getByRole('button', { name: 'Retry the same operation' });
  await again().waitFor();
  await dora.restart();
  // Replies come through again only after the restart, so the open question has to have outlasted
  // it.
  mend();
  await dora.page.getByRole('button', { name: 'Operations center' }).click();
  // The wait starts together with the click, so that a message shown only briefly is not missed.
  await Promise.all([dora.page.getByText('Decision recorded').waitFor(), again().click()]);
  await again().waitFor({ state: 'detached' });
});
