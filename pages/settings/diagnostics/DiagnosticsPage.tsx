/*
 * Stacks the support card, the snapshot and the log under links that jump to them.
 */
import { SupportCard } from '#support/report/SupportCard.tsx';
import { JumpLinks } from '../dialog/JumpLinks.tsx';
import { DiagnosticsSnapshot } from './DiagnosticsSnapshot.tsx';
import { LogsViewer } from './LogsViewer.tsx';

/**
 * Keys are element ids that JumpLinks scrolls to, so they must match the sections' id attributes;
 * values are label keys.
 */
const blocks = {
  'diagnostics-support': 'diagnostics.shell.jump.support',
  'diagnostics-snapshot': 'diagnostics.shell.jump.snapshot',
  'diagnostics-logs': 'diagnostics.shell.jump.logs',
} as const;

/** Help first, then what helps the helpers. */
export const DiagnosticsPage = () => (
  <>
    <JumpLinks to={blocks} />
    <SupportCard />
    <DiagnosticsSnapshot />
    <LogsViewer />
  </>
);
