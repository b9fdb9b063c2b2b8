import type { OperatorDesk } from './operatorDesks.ts';

/** Names a desk in the whole center. */
export const deskId = ({ namespace, key }: Pick<OperatorDesk, 'namespace' | 'key'>): string => `${namespace}/${key}`;
