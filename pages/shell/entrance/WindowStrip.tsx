import { WindowButtons } from './WindowButtons.tsx';

/** The upper edge of screens without a title bar: moves the window and ends it. */
export const WindowStrip = () => (
  <div className="shell-window-strip">
    <WindowButtons />
  </div>
);
