import type { Kept } from '../kernel/kept.ts';
import { type Provision, provide, type Service } from '../kernel/service.ts';

/** Some of the members of a face, which answer with some of what the real ones do. */
type PartOf<Face> = Face extends (...given: never) => infer Answer
  ? (...given: never) => PartOf<Answer>
  : Face extends Promise<infer Value>
    ? Promise<PartOf<Value>>
    : Face extends string
      ? string
      : Face extends boolean
        ? boolean
        : { [Member in keyof Face]?: PartOf<Face[Member]> | undefined };

/** For tests: puts a service with as many members as the tested part needs in the place of the whole one. */
export const standIn = <Face>(what: Service<Face> | Kept<Face>, face: PartOf<Face>): Provision =>
  provide(what, face as Face);
