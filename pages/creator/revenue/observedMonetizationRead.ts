import { loggingService } from '#core/logging/loggingService.ts';
import { observability } from '#core/logging/observability.ts';

let isInstalled = false;

/** From the first question about money on, the log tells how each operation that is followed went. */
function installMonetizationObservability(): void {
  if (isInstalled) return;
  isInstalled = true;
  observability.subscribe(event =>
    loggingService.log(event.severity, 'phase3.operation', { ...event }, 'phase3.observability'),
  );
}

/** Runs a question about somebody's money under a name, by which the log tells how long it took. */
export function observedMonetizationRead<Answer>(
  operation: string,
  fields: Readonly<{ surface: 'business' | 'creator'; sponsoredStep?: string }>,
  read: () => Answer,
): Answer {
  installMonetizationObservability();
  return observability.runOperation(operation, fields, read);
}
