/*
 * Holds one `running` value for the whole page and hands the export and the request their own view
 * of it, so that neither is offered while the other works. The legal documents take no part in
 * this.
 */
import { useState } from 'react';
import { Notice } from '#ui/notices/Notice.tsx';
import { helpSupportCopy } from '../texts/helpSupportCopy.ts';
import { DiagnosticsPart } from './parts/DiagnosticsPart.tsx';
import { LegalPart } from './parts/LegalPart.tsx';
import { RequestPart } from './parts/RequestPart.tsx';
import './SupportActions.css';

interface SupportActionsProps {
  /** Whether a request would reach anybody. */
  isOnline: boolean;
}

/** What people can do when reading didn't help. One thing at a time. */
export function SupportActions({ isOnline }: SupportActionsProps) {
  const { t } = helpSupportCopy.useTexts();
  const [running, setRunning] = useState<'request' | 'export'>();

  // While 'export' runs, the export part is busy and the request part is blocked. With nothing
  // running, both flags are false for both.
  const partOf = (action: NonNullable<typeof running>) => ({
    isBusy: running === action,
    isBlocked: running !== undefined && running !== action,
    async run(work: () => Promise<void>) {
      setRunning(action);
      await work();
      setRunning(undefined);
    },
  });
  return (
    <div className="support-actions">
      {!isOnline && (
        <Notice tone="warning" icon="wifiOff">
          {t('offlineHint')}
        </Notice>
      )}
      <DiagnosticsPart {...partOf('export')} />
      <RequestPart isOnline={isOnline} {...partOf('request')} />
      <LegalPart />
    </div>
  );
}
