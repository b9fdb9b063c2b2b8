/*
 * Covers a request for more that carries no reason, and a form that has to find its text again
 * after it was closed. The text then comes from what ApplicationForm remembered on sending.
 */
import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { publisher_applications, publisher_thresholds } from '#local/backend/modules/creator/publisherProgram.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { PublisherApplicationWorkspace } from './PublisherApplicationWorkspace.tsx';

const world = openSmallWorld({ signedIn: 'ada', agreed: true });

test('whoever is asked for more finds what they wrote, also where nobody hands it back or says what is missing', async () => {
  world.db(publisher_thresholds).insert({ followers: 100, members: 3 });
  const field = () => screen.findByLabelText<HTMLTextAreaElement>(/^What would you like to show/);
  const { unmount } = renderInShell(<PublisherApplicationWorkspace />);
  fireEvent.change(await field(), { target: { value: 'Kettles, every Tuesday.' } });
  fireEvent.change(screen.getByLabelText(/^Name on your streams/), { target: { value: 'Ada mends' } });
  fireEvent.click(screen.getByRole('button', { name: 'Send application' }));
  await screen.findByText('We’re reading your application');
  // Drops the state of the form, and the successful send has emptied the draft store already, so
  // the text can't simply have stayed in the field.
  unmount();
  // Changes the status alone. With no reason to show, the standing falls back to its general text
  // for 'action'.
  world.db(publisher_applications).update({}, { status: 'additional_information_required' });
  renderInShell(<PublisherApplicationWorkspace />);
  await screen.findByText(/Support can tell you what is missing/);
  expect((await field()).value).toBe('Kettles, every Tuesday.');
});
