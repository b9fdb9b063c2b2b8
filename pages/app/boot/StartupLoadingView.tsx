import type { ComponentProps } from 'react';
import { StartupWait } from '#shell/entrance/StartupWait.tsx';
import { WindowStrip } from '#shell/entrance/WindowStrip.tsx';

/** The whole window while the application starts. */
export const StartupLoadingView = (props: ComponentProps<typeof StartupWait>) => (
  <>
    <WindowStrip />
    <StartupWait {...props} />
  </>
);
