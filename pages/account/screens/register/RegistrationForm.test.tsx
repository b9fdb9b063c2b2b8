import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { profiles } from '../../../../local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '../../../../local/backend/world/openSmallWorld.ts';
import { RegistrationForm } from './RegistrationForm.tsx';
import { emptyRegistration } from './registrationDraft.ts';

const world = openSmallWorld();
afterEach(() => setBackendClientOverride(undefined));

test('a refused registration says that somebody else has taken the username meanwhile', async () => {
  setBackendClientOverride(world.nobody);
  const draft = { ...emptyRegistration, username: 'mira' };
  const handlers = { onChange: vi.fn(), onSubmit: vi.fn(), onSwitchToLogin: vi.fn(), onUnderage: vi.fn() };
  const form = (errorCode: 'AUTH_INVALID_INPUT' | null) => (
    <I18nProvider locale="en">
      <RegistrationForm draft={draft} loading={false} errorCode={errorCode} {...handlers} />
    </I18nProvider>
  );
  const { rerender } = render(form(null));
  await screen.findByText('Available');
  world.db(profiles).update({ username: 'dora' }, { username: 'mira' });
  rerender(form('AUTH_INVALID_INPUT'));
  await screen.findByText('Unavailable');
});

test('whoever forgot the month of their birth is led to it', async () => {
  setBackendClientOverride(world.nobody);
  const agreed = { hasAcceptedTerms: true, hasReadPrivacy: true };
  const filled = { fullName: 'Nina Brandt', username: 'nina', email: 'nina@corvela.test', password: 'dice and cards' };
  const draft = { ...emptyRegistration, ...agreed, ...filled, day: '14', year: '1991', country: 'DE' };
  const handlers = { onChange: vi.fn(), onSubmit: vi.fn(), onSwitchToLogin: vi.fn(), onUnderage: vi.fn() };
  render(
    <I18nProvider locale="en">
      <RegistrationForm draft={draft} loading={false} errorCode={null} {...handlers} />
    </I18nProvider>,
  );
  await waitFor(() => expect(screen.getByLabelText('Country')).toHaveProperty('value', 'Germany'));
  fireEvent.click(screen.getByRole('button', { name: 'Create account' }));
  await screen.findByText('Enter a valid date of birth.');
  expect(document.activeElement).toBe(screen.getByLabelText('Month'));
});
