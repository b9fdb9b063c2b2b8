import type { Shell } from '#shell/kernel/shell.ts';
import type { BusinessLinkTarget } from '#shell/links/businessLinkRoutes.ts';

const loadQuickView = async () => (await import('./ProductQuickViewDialog.tsx')).ProductQuickViewDialog;

/** Shows a product over the page on which somebody has found it. */
export const openQuickView = ({ dialogs }: Shell, target: BusinessLinkTarget): void =>
  void dialogs.open(loadQuickView, { target });
