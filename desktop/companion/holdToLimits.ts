import { type BrowserWindow, screen } from 'electron';
import { clamp, companionWindowLimits } from './companionWindowLimits.ts';

/** Keeps a window small beside other programs, also after the person, the system or a display has changed it. */
export function holdToLimits(window: BrowserWindow, preferred: { minWidth: number; minHeight: number }) {
  let isHolding = false;

  function hold() {
    // Each step below resizes the window and so comes back here.
    if (isHolding || window.isDestroyed()) return;
    isHolding = true;
    try {
      resize();
    } finally {
      isHolding = false;
    }
  }

  function resize() {
    const bounds = window.getBounds();
    const area = screen.getDisplayMatching(bounds).workArea;
    const limits = companionWindowLimits(area, preferred.minWidth, preferred.minHeight);
    // The old minimum may be larger than the new maximum.
    window.setMinimumSize(1, 1);
    window.setMaximumSize(limits.maxWidth, limits.maxHeight);
    window.setMinimumSize(limits.minWidth, limits.minHeight);
    const width = clamp(bounds.width, limits.minWidth, limits.maxWidth);
    const height = clamp(bounds.height, limits.minHeight, limits.maxHeight);
    const x = clamp(bounds.x, area.x, area.x + area.width - width);
    const y = clamp(bounds.y, area.y, area.y + area.height - height);
    if (x !== bounds.x || y !== bounds.y || width !== bounds.width || height !== bounds.height)
      window.setBounds({ x, y, width, height });
  }

  window.on('resize', hold);
  window.on('moved', hold);
  window.on('maximize', () => {
    window.unmaximize();
    hold();
  });
  window.on('enter-full-screen', () => {
    window.setFullScreen(false);
    hold();
  });
  window.once('ready-to-show', hold);
  screen.on('display-metrics-changed', hold);
  screen.on('display-removed', hold);
  window.on('closed', () => {
    screen.off('display-metrics-changed', hold);
    screen.off('display-removed', hold);
  });
  hold();
}
