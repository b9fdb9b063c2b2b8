import type { Shell } from '#shell/kernel/shell.ts';
import { goLiveDraft } from './parts/goLiveDraft.ts';

/** For whoever wants to go live without having chosen a plan: what they begin is something else. */
export const forgetPlan = ({ use }: Pick<Shell, 'use'>): void => use(goLiveDraft).forgetPlan();
