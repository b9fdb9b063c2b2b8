import type { PageConditions } from './conditions.ts';
import { type AskHost, guardPermissions } from './guardPermissions.ts';
import { joinWorlds } from './worldBridge.ts';

declare const conditions: PageConditions;

interface Host {
  ask: AskHost;
  reportBlob(url: string, type: string): void;
  close(): void;
}

function joinHost({ ask, reportBlob, close }: Host) {
  guardPermissions(ask);
  // Chromium would close the window without asking the host.
  if (window === top) window.close = close;
  const { createObjectURL } = URL;
  URL.createObjectURL = source => {
    const url = createObjectURL(source);
    if (source instanceof Blob) reportBlob(url, source.type);
    return url;
  };
}

function freezeWhole(value: unknown) {
  if (value === null || typeof value !== 'object') return;
  for (const part of Object.values(value)) freezeWhole(part);
  Object.freeze(value);
}

// This script runs first in each document. The preload world's follows at once and hands over their common node.
document.addEventListener(
  conditions.token,
  event => {
    event.stopImmediatePropagation();
    joinWorlds((event as MouseEvent).relatedTarget as Node, 'page', 'preload', (name, value) => {
      if (name === conditions.token) return joinHost(value as Host);
      freezeWhole(value);
      Object.defineProperty(globalThis, name, { value, enumerable: true });
    });
  },
  { once: true, capture: true },
);
