import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { programAgreements } from '../../programAgreements.ts';
import { AgreementRequest } from './AgreementRequest.tsx';

const template = {
  id: 'template',
  version: '1',
  label: 'Collaboration',
  locale: 'en',
  uiLocale: 'en',
  synthetic: true,
};
const authorities = ['Kettles', 'Lids'].map(companyLabel => ({ id: companyLabel, version: '1', companyLabel }));

test('no agreement is written in another name when the chosen one has ended', async () => {
  const read = vi.spyOn(programAgreements, 'readOptions');
  const offer = (...left: readonly object[]) => {
    const data = { templates: [{ ...template, compatibleAuthorityIds: ['Kettles', 'Lids'] }], authorities: left };
    read.mockResolvedValue({ ok: true, data: { data, until: Date.now() + 4_000 } } as never);
  };
  offer(...authorities);
  const dialog = { description: 'Kettle club', topic: 'programRefusal', applicationId: 'club' };
  renderInShell(<AgreementRequest {...dialog} onSend={vi.fn()} onDone={vi.fn()} onClose={vi.fn()} />);
  async function choose(field: RegExp, option: RegExp) {
    fireEvent.click(await screen.findByRole('combobox', { name: field }));
    fireEvent.click(await screen.findByRole('option', { name: option }));
  }
  await choose(/template/i, /^Collaboration/);
  await choose(/authority/i, /^Kettles/);
  const record = screen.getByRole('button', { name: 'Confirm and record' });
  expect(record).toHaveProperty('disabled', false);
  offer(authorities[1]!);
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(() => expect(record).toHaveProperty('disabled', true));
});
