import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterAll, expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { refuse } from '../../auth/authErrorMap.ts';
import { authService } from '../../auth/authService.ts';
import { NewPasswordScreen } from './NewPasswordScreen.tsx';

afterAll(() => vi.restoreAllMocks());

test('a link that came to nothing without a connection can be tried again, and pressing it twice costs nobody what they have typed', async () => {
  const opened = { ok: true, data: { message: '', challenge: null } } as const;
  const prepare = vi.spyOn(authService, 'preparePasswordRecovery').mockResolvedValue(opened);
  const cancel = vi.spyOn(authService, 'cancelPasswordRecovery').mockResolvedValue();
  prepare.mockResolvedValueOnce(refuse('AUTH_NETWORK_ERROR'));
  const press = () => (
    <I18nProvider locale="en">
      <NewPasswordScreen
        link={{ type: 'passwordRecovery', code: 'abcdefgh' }}
        onDone={vi.fn()}
        onRequestLink={vi.fn()}
        onBack={vi.fn()}
      />
    </I18nProvider>
  );
  const view = render(press());
  fireEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  const field = await screen.findByLabelText('Password');
  expect(screen.queryByRole('alert')).toBeNull();
  fireEvent.change(field, { target: { value: 'battery staple' } });
  await act(async () => view.rerender(press()));
  expect(screen.getByLabelText('Password')).toHaveProperty('value', 'battery staple');
  expect(cancel).not.toHaveBeenCalled();
  view.unmount();
  expect(cancel).toHaveBeenCalledOnce();
});
