import { CachesSection } from './CachesSection.tsx';
import { SafeModeSection } from './SafeModeSection.tsx';
import { SystemStatusSection } from './SystemStatusSection.tsx';

/** For when something misbehaves. Nothing here touches the account or what was written. */
export const AdvancedPage = () => (
  <>
    <SafeModeSection />
    <CachesSection />
    <SystemStatusSection />
  </>
);
