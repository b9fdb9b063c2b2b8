/** The English catalogues by name. Each adds itself beside its texts, so a new one needs no list. */
export interface English {}

export type Namespace = keyof English;
