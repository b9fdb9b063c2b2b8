import type { Kept } from './kept.ts';

/**
 * A typed name for something that one feature does and others ask for without knowing it. `absent` answers as long as
 * no feature provides the service: truthfully, as a product without that feature would.
 */
export interface Service<Face> {
  readonly name: string;
  readonly absent: Face;
}

export interface Provision {
  readonly service: Service<unknown> | Kept<unknown>;
  readonly face: unknown;
}

export const service = <Face>(name: string, absent: Face): Service<Face> => ({ name, absent });

/**
 * What depends on who has signed in is provided as something kept. Tests put their own in the place of something kept the
 * same way.
 */
export const provide = <Face>(what: Service<Face> | Kept<Face>, face: Face | Kept<Face>): Provision => ({
  service: what,
  face,
});
