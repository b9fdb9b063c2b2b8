import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentType } from 'react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import type { Standing } from '#shell/kernel/stage.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Stages } from './Stages.tsx';

type Screen = ComponentType<{ onDone(): void }>;
const SignIn: Screen = ({ onDone }) => <Button onClick={onDone}>Sign in</Button>;
const Terms: Screen = ({ onDone }) => <Button onClick={onDone}>Terms</Button>;

test('the workspace waits for every stage, in their order, and makes room when one is due again', async () => {
  const account = createStore<Standing>('unknown');
  const terms = createStore<Standing>('passed');
  const stopFollowing = vi.fn();
  const stages = [
    { name: 'account', order: 20, standing: account, load: async () => SignIn, follow: () => stopFollowing },
    { name: 'terms', order: 30, standing: terms, load: async () => Terms },
  ];
  const { container, unmount } = render(
    <I18nProvider locale="en">
      <Stages stages={stages} next={async () => () => null}>
        Workspace
      </Stages>
    </I18nProvider>,
  );
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  screen.getByRole('status');

  act(() => account.set('due'));
  await screen.findByRole('button', { name: 'Sign in' });
  act(() => {
    account.set('passed');
    terms.set('due');
  });
  press('Sign in');
  // Its code is still on the way.
  screen.getByRole('status');
  await screen.findByRole('button', { name: 'Terms' });
  act(() => account.set('due'));
  await screen.findByRole('button', { name: 'Sign in' });
  act(() => {
    account.set('passed');
    terms.set('passed');
  });
  expect(container.textContent).toBe('Sign in');
  press('Sign in');
  expect(container.textContent).toBe('Workspace');

  unmount();
  expect(stopFollowing).toHaveBeenCalledOnce();
});
