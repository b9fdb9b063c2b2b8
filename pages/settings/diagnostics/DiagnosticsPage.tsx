import { SupportCard } from '#support/report/SupportCard.tsx';
import { DiagnosticsSnapshot } from './DiagnosticsSnapshot.tsx';
import { LogsViewer } from './LogsViewer.tsx';

/** Help first, then what helps the helpers. */
export const DiagnosticsPage = () => (
  <>
    <SupportCard />
    <DiagnosticsSnapshot />
    <LogsViewer />
  </>
);
