import { render, screen } from '@testing-library/react';
import { afterEach, test, vi } from 'vitest';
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
