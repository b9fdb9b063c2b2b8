import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { firstAction } from '#shell/navigation/navigationServices.ts';
import { chosenFirstAction } from './chosenFirstAction.ts';

export const feature: Feature = {
  name: 'onboarding',
  provides: [provide(firstAction, chosenFirstAction)],
};
