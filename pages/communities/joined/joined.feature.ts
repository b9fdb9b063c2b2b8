import { quickLock } from '#shell/gates/quickLock.ts';
import type { Feature } from '#shell/kernel/feature.ts';

export const feature: Feature = {
  name: 'workspace',
  start({ workspace, attention }, userId) {
    const endAttention = attention.start(quickLock);
    const endWorkspace = workspace.start(userId);
    return () => {
      endWorkspace();
      endAttention();
    };
  },
};
