import type { Feature } from '#core/features/topicFeature.ts';

const found = import.meta.glob<Feature>(['../../*/*.feature.ts', '../../*/*/*.feature.ts'], {
  eager: true,
  import: 'feature',
});

export const features = Object.values(found).sort((a, b) => a.path.localeCompare(b.path));
