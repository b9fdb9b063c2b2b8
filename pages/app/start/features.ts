import type { Feature } from '#shell/kernel/feature.ts';

const found = import.meta.glob<Feature>(['../../*/*.feature.ts', '../../*/*/*.feature.ts'], {
  eager: true,
  import: 'feature',
});

/** A feature joins the application by having a `<name>.feature.ts` in its area or topic. */
export const features = Object.values(found);
