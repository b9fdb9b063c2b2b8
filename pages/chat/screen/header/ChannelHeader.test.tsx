import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { ChannelHeader } from './ChannelHeader.tsx';

const channel = sampleCommunity().categories[0]!.channels[0]!;

function Header({ isForum = false }) {
  const [query, setQuery] = useState<string>();
  return (
    <I18nProvider locale="en">
      <ChannelHeader
        channel={channel}
        membersVisible
        searchOpen={query !== undefined}
        searchQuery={query ?? ''}
        onToggleMembers={vi.fn()}
        onSearchOpen={isForum ? undefined : () => setQuery(query === undefined ? '' : undefined)}
        onSearchChange={setQuery}
        listMenu={() => []}
      />
      <textarea aria-label="Message" />
    </I18nProvider>
  );
}

test('Ctrl + F leads from a message into the search of the channel, and later to its words', () => {
  render(<Header />);
  const press = () => fireEvent.keyDown(screen.getByLabelText('Message'), { key: 'f', ctrlKey: true });
  screen.getByLabelText('Message').focus();
  press();
  const search = screen.getByRole<HTMLInputElement>('searchbox');
  expect(document.activeElement).toBe(search);
  fireEvent.change(search, { target: { value: 'ducks' } });
  screen.getByLabelText('Message').focus();
  press();
  expect(document.activeElement).toBe(search);
  expect([search.selectionStart, search.selectionEnd]).toEqual([0, 5]);
  for (const _ of ['the words', 'the search']) fireEvent.keyDown(search, { key: 'Escape' });
  expect(document.activeElement).toBe(screen.getByLabelText('Message'));
});

test('the header of a forum leaves Ctrl + F to the search below it', () => {
  render(<Header isForum />);
  expect(fireEvent.keyDown(document.body, { key: 'f', ctrlKey: true })).toBe(true);
});
