import { expect, test } from 'vitest';
import { supportDeskText } from '../supportDeskText.ts';
import { describeDelivery } from './describeDelivery.ts';

const t = supportDeskText.createTranslator('en');
const held = 'Delivery is blocked until configuration is available.';

test.each([
  [null, 'not_evaluated', null, 'Queued for processing. Current delivery readiness has not been evaluated.'],
  ['EMAIL_DELIVERY_DISABLED', 'awaiting_configuration', 'EMAIL_DELIVERY_DISABLED', `Queued for processing. ${held}`],
  [
    'EMAIL_DELIVERY_DISABLED',
    'awaiting_configuration',
    'EMAIL_TEMPLATE_BINDING_INVALID',
    `Queued for processing. ${held} The approved template is unavailable for further processing.`,
  ],
  [
    null,
    'awaiting_configuration',
    'EMAIL_SUPPRESSED',
    'Queued for processing. Current delivery processing is unavailable.',
  ],
] as const)('a reply held up by %s, while sending is %s for %s', (reasonCode, state, general, words) => {
  const readiness = { state, reasonCode: general };
  expect(describeDelivery(t, { state: 'queued', reasonCode, readiness } as never)).toBe(words);
});
