import { expect, test } from 'vitest';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { nameScreen } from './nameScreen.ts';

test.each([
  ['screen', 'Display 1 (1920×1080) · Primary', 'Display 1 (1920×1080) · Primary'],
  ['screen', 'Display 2 (1280×720)', 'Display 2 (1280×720)'],
  ['screen', 'All displays (2)', 'All displays (2)'],
  ['window', 'Display 1 (1920×1080) · Primary', 'Display 1 (1920×1080) · Primary'],
] as const)('a %s called "%s" is offered as "%s"', (type, name, shown) =>
  expect(nameScreen({ type, name }, createTranslator('voice', 'en'))).toBe(shown),
);
