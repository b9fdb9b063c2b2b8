import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ProfileSettings } from './ProfileSettings.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('people read once that nobody answers about their profile, and one press brings all of it', async () => {
  world.db(profiles).update({ id: smallPeople.ada.id }, { preferred_language: 'de' });
  const mend = world.trouble.refuse('rest/v1/', 500);
  renderInShell(<ProfileSettings />, [], smallPeople.ada.id);
  await waitFor(() => expect(document.querySelector('.ui-placeholder')).toBeNull());
  const retry = screen.getByRole('button', { name: 'Retry' });
  mend();
  fireEvent.click(retry);
  await screen.findByLabelText(/Display name/);
  expect(screen.getByLabelText<HTMLInputElement>('Preferred language').value).toBe('German');
  await screen.findByRole('switch', { name: /Show badges on my profile/ });
});

test('whoever names an interest in a whole sentence reads why it can’t be saved', async () => {
  renderInShell(<ProfileSettings />, [], smallPeople.ada.id);
  const interests = await screen.findByLabelText('Interests');
  const isOpen = (tags: string) => {
    fireEvent.change(interests, { target: { value: tags } });
    return !screen.getByRole<HTMLButtonElement>('button', { name: 'Save profile' }).disabled;
  };
  expect(isOpen('lakes, reading long novels in the evening')).toBe(false);
  screen.getByText(/of 32 characters or fewer/);
  expect(isOpen('lakes, novels,')).toBe(true);
});
