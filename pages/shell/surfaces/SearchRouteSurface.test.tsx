import { fireEvent, screen } from '@testing-library/react';
import { test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '../kernel/service.ts';
import { renderInShell } from '../start/renderInShell.tsx';
import { type Candidate, knownThings } from './paletteSources.ts';
import { SearchRouteSurface } from './SearchRouteSurface.tsx';

const called = (id: string, group: string): Candidate => ({ group, fit: 1, show: () => ({ id, label: id, run() {} }) });

test('a channel is found under its tab, however many people are called like it', () => {
  const people = Array.from({ length: 40 }, (_, at) => called(`Max ${at}`, 'People'));
  const search = () => [...people, called('max-and-friends', 'Channels')];
  const things = { ...createStore(null), search, suggest: () => [], count: () => 0 };
  renderInShell(<SearchRouteSurface query="max" />, [{ name: 'things', provides: [provide(knownThings, things)] }]);
  fireEvent.click(screen.getByRole('tab', { name: 'Communities' }));
  screen.getByText('max-and-friends');
});
