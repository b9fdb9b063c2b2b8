/*
 * Exports a file of diagnostics and says how that went: a failure stays on the page as a notice,
 * the other outcomes pass as a toast. The click goes through the parent's `run`, and the busy
 * state comes back as props, so only the failure is kept here.
 */
import { useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { supportDiagnosticsService } from '../../report/supportDiagnosticsService.ts';
import { helpSupportCopy } from '../../texts/helpSupportCopy.ts';
import type { ActionPart } from './actionPart.ts';

/** The report that a file of diagnostics carries when nobody has written one. */
const requested = {
  issueType: 'other',
  title: 'Help and Support diagnostics',
  description: 'User-requested redacted diagnostics export.',
  includeDiagnostics: true,
  includeLogs: true,
} as const;

/** A file for whoever looks into a problem. */
export function DiagnosticsPart({ isBusy, isBlocked, run }: ActionPart) {
  const { t } = helpSupportCopy.useTexts();
  const [hasFailed, setFailed] = useState(false);

  async function save() {
    // Takes away the notice of an earlier try, which would otherwise stand there during the new
    // one.
    setFailed(false);
    const answer = await supportDiagnosticsService.exportSupportDiagnostics(requested);
    // A cancelled export also arrives with `ok` set, so it needs its own branch before the success
    // toast.
    if (!answer.ok) setFailed(true);
    else if (answer.canceled) pushToast(t('diagnostics.canceled'));
    else pushToast(t('diagnostics.exported'), 'success');
  }
  return (
    <section>
      <h2>{t('diagnostics.title')}</h2>
      <p>{t('diagnostics.hint')}</p>
      {hasFailed && (
        <Notice tone="danger" icon="warning">
          {t('diagnostics.failed')}
        </Notice>
      )}
      <Button icon="paperclip" busy={isBusy} disabled={isBlocked} onClick={() => void run(save)}>
        {t(isBusy ? 'diagnostics.exporting' : 'diagnostics.export')}
      </Button>
    </section>
  );
}
