/*
 * Renders the whole form against a small local backend and checks what somebody sees after a
 * refusal or a faulty entry. The form is controlled and the handlers are mocks, so the draft never
 * changes by itself: each test passes in the state it needs. All tests share one world, and what
 * one of them writes there is still there for the next.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { RegistrationForm } from './RegistrationForm.tsx';
import { emptyRegistration } from './registrationDraft.ts';

const world = openSmallWorld();
// Takes the client away again, so that no later test runs with it by accident.
afterEach(() => setBackendClientOverride(undefined));

test('a refused registration says that somebody else has taken the username meanwhile', async () => {
  setBackendClientOverride(world.nobody);
  const draft = { ...emptyRegistration, username: 'mira' };
  const handlers = { onChange: vi.fn(), onSubmit: vi.fn(), onSwitchToLogin: vi.fn(), onUnderage: vi.fn() };
  // Draft and handlers stay the same between the two renders. Only the error code differs, so a
  // new answer about the name can't come from a changed username.
  const form = (errorCode: 'AUTH_INVALID_INPUT' | null) => (
    <I18nProvider locale="en">
      <RegistrationForm draft={draft} loading={false} errorCode={errorCode} notice={null} {...handlers} />
    </I18nProvider>
  );
  const { rerender } = render(form(null));
  // The first answer has to be in before the name is taken, or the test would not show a change.
  // The string matches the whole text, so "Unavailable" would not pass for it.
  await screen.findByText('Available');
  // Renames another profile directly in the database; the form hears nothing of it until the error
  // code makes it ask again.
  world.db(profiles).update({ username: 'dora' }, { username: 'mira' });
  rerender(form('AUTH_INVALID_INPUT'));
  await screen.findByText('Unavailable');
});

/**
 * Without both consents the submit button is disabled and the click below would send nothing.
 */
const agreed = { hasAcceptedTerms: true, hasReadPrivacy: true };
const filled = { fullName: 'Nina Brandt', username: 'nina', email: 'nina@corvela.test', password: 'dice and cards' };
/**
 * Complete in every part, so that each case breaks exactly one thing.
 */
const nina = { ...emptyRegistration, ...agreed, ...filled, day: '14', month: '5', year: '1991', country: 'DE' };

// The message about a date may stand anywhere, hence `*`. The username rule can appear as a hint
// as well as an error, so that case accepts only the error element.
test.each([
  {
    fault: 'the month of birth is missing',
    changes: { month: '' },
    says: /^Enter a valid date/,
    leadsTo: 'Month',
    selector: '*',
  },
  {
    fault: 'the year of birth is missing',
    changes: { year: '' },
    says: /^Enter a valid date/,
    leadsTo: 'Year',
    selector: '*',
  },
  {
    fault: 'the username has a space',
    changes: { username: 'Nina Brandt' },
    says: /^Use 3–24 letters/,
    leadsTo: 'Username',
    selector: '.ui-field-error',
  },
])('whoever sends a form in which $fault is led there', async ({ changes, says, leadsTo, selector }) => {
  setBackendClientOverride(world.nobody);
  const handlers = { onChange: vi.fn(), onSubmit: vi.fn(), onSwitchToLogin: vi.fn(), onUnderage: vi.fn() };
  render(
    <I18nProvider locale="en">
      <RegistrationForm draft={{ ...nina, ...changes }} loading={false} errorCode={null} notice={null} {...handlers} />
    </I18nProvider>,
  );
  // The country is checked first and counts as missing until the list has loaded. Clicking earlier
  // would lead to the country instead of the field under test.
  await waitFor(() => expect(screen.getByLabelText('Country')).toHaveProperty('value', 'Germany'));
  fireEvent.click(screen.getByRole('button', { name: 'Create account' }));
  const place = await screen.findByLabelText(leadsTo);
  await waitFor(() => expect(document.activeElement).toBe(place));
  // `getByText` throws if nothing matches, which makes this line an assertion.
  screen.getByText(says, { selector });
});
