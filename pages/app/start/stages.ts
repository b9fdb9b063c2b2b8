import type { Stage } from '#shell/kernel/stage.ts';

const found = import.meta.glob<Stage>(['../../*/*.stage.ts', '../../*/*/*.stage.ts'], {
  eager: true,
  import: 'stage',
});

/** What stands before the workspace. It joins the application by having a `<name>.stage.ts` in its area or topic. */
export const stages = Object.values(found).sort((a, b) => a.order - b.order);
