import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { AppealDialog } from './AppealDialog.tsx';

test('a press beside an objection closes it only while nothing is written there', () => {
  const onClose = vi.fn();
  renderInShell(<AppealDialog caseId="case" about="Banned from Kettles" onSettled={vi.fn()} onClose={onClose} />);
  const pressBeside = () => fireEvent.click(document.querySelector('.ui-scrim')!);
  const reason = screen.getByRole('textbox');
  fireEvent.change(reason, { target: { value: 'It was a quote' } });
  pressBeside();
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.change(reason, { target: { value: '' } });
  pressBeside();
  expect(onClose).toHaveBeenCalledOnce();
});
