/*
 * Plays the page through against one small world: filling in, sending, failing, being answered and
 * being asked for more. The tests share that world and depend on their order. The later ones
 * delete the applications left over but insert no thresholds, so they lean on the row that the
 * first one added.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { publisher_applications, publisher_thresholds } from '#local/backend/modules/creator/publisherProgram.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { PublisherApplicationWorkspace } from './PublisherApplicationWorkspace.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

/**
 * Makes the page read again at once, as if somebody came back to the tab, instead of waiting for
 * the next regular look.
 */
const lookAgain = () => act(() => void document.dispatchEvent(new Event('visibilitychange')));
const field = (name: RegExp) => screen.findByLabelText<HTMLInputElement>(name);
/**
 * Waits for the field to appear, so the first write after a render or a new look also waits for
 * the form.
 */
const write = async (name: RegExp, value: string) => fireEvent.change(await field(name), { target: { value } });
const send = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Send application' });

test('somebody sees what is missing, applies once it isn’t, loses no word when that fails, and reads the answer', async () => {
  renderInShell(<PublisherApplicationWorkspace />);
  const members = await screen.findByRole('region', { name: 'Members of Small world' });
  // 3 of 50 leaves 50 - 3 = 47 and the path unmet, so there is no form and no button yet.
  expect(members.textContent).toContain('3 / 50');
  expect(members.textContent).toContain('47 more to go.');
  expect(screen.queryByRole('button', { name: 'Send application' })).toBeNull();

  // With the bar at 3 members, the three that are there just meet it.
  world.db(publisher_thresholds).insert({ followers: 100, members: 3 });
  lookAgain();
  await write(/^What would you like to show/, 'Kettles, every Tuesday.');
  // The text has 23 characters and passes its minimum of 20, so it is the name that still holds
  // the button back.
  expect(send().disabled).toBe(true);
  await write(/^Name on your streams/, 'Ada mends');
  fireEvent.click(screen.getByRole('radio', { name: /^An organization/ }));
  // An organization is asked for its name too, so a form that was complete a moment ago is
  // incomplete again.
  expect(send().disabled).toBe(true);
  await write(/^Name of the organization/, 'Kettle club');
  // Refuses until mend is called. The second click sends without writing anything again, which
  // shows that a failure keeps the draft.
  const mend = world.trouble.refuse('rpc/submit_publisher_creator_application', 503);
  fireEvent.click(send());
  await screen.findByRole('alert');
  mend();
  fireEvent.click(send());
  await screen.findByText('We’re reading your application');
  expect(screen.queryByRole('button', { name: 'Send application' })).toBeNull();
  // For arrays toMatchObject compares the length too, so the refused attempt must not have left a
  // row.
  expect(world.db(publisher_applications).where({})).toMatchObject([
    { application_type: 'publisher', company_name: 'Kettle club', short_bio: 'Kettles, every Tuesday.' },
  ]);

  world
    .db(publisher_applications)
    .update({}, { status: 'rejected', decision_reason: 'We have a kettle club already.' });
  lookAgain();
  await screen.findByText('We have a kettle club already.');
});

test('whoever is asked for more finds what they wrote', async () => {
  // Clears what the test before has sent, so the one row read below is the one sent here.
  world.db(publisher_applications).delete({});
  renderInShell(<PublisherApplicationWorkspace />);
  await write(/^Name on your streams/, 'Ada mends');
  await write(/^What would you like to show/, 'Kettles, every Tuesday.');
  fireEvent.click(send());
  await screen.findByText('We’re reading your application');
  const [sent] = world.db(publisher_applications).where({});
  await world.dora.rpc('review_publisher_application', {
    target_application_id: sent!.id,
    target_decision: 'additional_information_required',
    target_reason: 'Which kettles?',
    target_internal_notes: null,
  });
  lookAgain();
  await screen.findByText('Which kettles?');
  expect((await field(/^What would you like to show/)).value).toBe('Kettles, every Tuesday.');
  await write(/^What would you like to show/, 'Whistling kettles, every Tuesday.');
  fireEvent.click(send());
  await screen.findByText('We’re reading your application');
  // One row with the same id: answering the request changes the application instead of adding a
  // second.
  expect(world.db(publisher_applications).where({})).toMatchObject([{ id: sent!.id, status: 'submitted' }]);
});

// Whatever the form hears back, it has the program read again, so an application that did arrive
// shows without waiting for a regular look.
test.each(['loseReply', 'repeat'] as const)('an application that arrived is found at once: %s', async fault => {
  world.db(publisher_applications).delete({});
  renderInShell(<PublisherApplicationWorkspace />);
  await write(/^Name on your streams/, 'Ada mends');
  await write(/^What would you like to show/, 'Kettles, every Tuesday.');
  const mend = world.trouble[fault]('rpc/submit_publisher_creator_application');
  fireEvent.click(send());
  await screen.findByText('We’re reading your application');
  mend();
});
