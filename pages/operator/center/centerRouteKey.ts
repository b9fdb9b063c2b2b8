import type { OperatorDesk } from './operatorDesks.ts';

/** Names a desk in the whole center. */
export const centerRouteKey = ({ namespace, key }: Pick<OperatorDesk, 'namespace' | 'key'>): string =>
  `${namespace}/${key}`;
