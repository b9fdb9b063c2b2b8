/*
 * Makes chosen backend calls answer with status 500 and follows how the page tells of it and
 * recovers. Each `refuse` hands back a function that ends the trouble, and it has to run before
 * the press on Retry that is meant to succeed. Both tests share one page.
 */
import { expect, test } from 'vitest';
import { giveEventAddress } from '../backend/modules/communities/eventAddresses.ts';
import { openSettings } from './account.ts';
import { details, openEvent, planEvent } from './event.ts';
import { journey } from './journey.ts';

const { ada, backend } = await journey({ people: ['ada'] });

const unread = 'Part of this page couldn’t be loaded. What you don’t see may still be there.';
/**
 * Looks through the whole page, so it also finds the sentence inside a dialog. That is why a count
 * of 1 in the second test shows that it isn't told twice.
 */
const notice = () => ada.page.getByRole('status').filter({ hasText: unread });
const retry = { name: 'Retry' };

test('what couldn’t be read is told once, by its view or by the window, and comes back with one press', async () => {
  giveEventAddress(backend.db, planEvent(backend, 'Kites', 60));
  const mendComments = backend.trouble.refuse('GET /rest/v1/event_comments', 500);
  const mendAddress = backend.trouble.refuse('rpc/get_event_public_address_v1', 500);
  await openEvent(ada, 'Kites');
  const event = details(ada);
  await event.getByText('Something went wrong. Try again.').waitFor();
  await notice().waitFor();
  expect(await event.getByRole('button', { name: 'Copy link' }).count()).toBe(0);

  // With the comments still refused, the window's Retry has to clear its own notice; the comments
  // then come back by their own button.
  mendAddress();
  await notice().getByRole('button', retry).click();
  await event.getByRole('button', { name: 'Copy link' }).waitFor();
  expect(await notice().count()).toBe(0);
  mendComments();
  await event.getByRole('button', retry).click();
  await event.getByText('No comments yet.').waitFor();
});

test('what a dialog couldn’t read is told within it', async () => {
  const mend = backend.trouble.refuse('rpc/list_my_program_applications', 500);
  await openSettings(ada, 'Applications');
  const settings = ada.page.getByRole('dialog', { name: 'Settings' });
  const open = settings.getByText('Not applied yet');
  await settings.getByText(unread).waitFor();
  expect(await notice().count()).toBe(1);
  // Other entries may carry the same words, so one more than before is the proof.
  const known = await open.count();
  mend();
  await settings.getByRole('button', retry).click();
  await expect.poll(() => open.count()).toBe(known + 1);
  expect(await notice().count()).toBe(0);
});
