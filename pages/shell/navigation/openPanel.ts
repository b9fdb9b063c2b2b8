import type { Shell } from '../kernel/shell.ts';
import { panelAccess } from './navigationServices.ts';

/** Answers whether the person may see it and got there. */
export async function openPanel({ navigation, use }: Shell, panel: 'rootPanel' | 'adminPanel'): Promise<boolean> {
  return use(panelAccess).getSnapshot()[panel] && navigation.open(panel);
}
