import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { PathItem } from './PathItem.tsx';
import { PathNav } from './PathNav.tsx';

const names = ['home', 'news', 'build', 'help'];
const entry = (name: string) => screen.getByRole('button', { name });

const Nav = ({ current }: { current?: string }) => (
  <PathNav label="Channels" next="page">
    {names.map(name => (
      <PathItem key={name} current={name === current}>
        {name}
      </PathItem>
    ))}
  </PathNav>
);

test('arrows, Home and End move the focus and stop at the ends', () => {
  render(<Nav current="news" />);
  entry('news').focus();
  const after = ['ArrowDown', 'End', 'ArrowDown', 'ArrowUp', 'Home', 'ArrowUp'].map(key => {
    fireEvent.keyDown(document.activeElement!, { key });
    return document.activeElement!.textContent;
  });
  expect(after).toEqual(['build', 'help', 'help', 'build', 'home', 'home']);
});

test('is one stop for the Tab key: the current entry, until another has the focus', async () => {
  const stops = () => names.filter(name => entry(name).tabIndex === 0);
  const { rerender } = render(<Nav />);
  expect(stops()).toEqual(['home']);
  rerender(<Nav current="build" />);
  await vi.waitFor(() => expect(stops()).toEqual(['build']));
  entry('help').focus();
  expect(stops()).toEqual(['help']);
});
