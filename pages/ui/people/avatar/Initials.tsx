import { useUiSurroundings } from '#ui/surroundings/uiSurroundings.ts';
import { initials } from './initials.ts';

/** What stands where there is no picture, worked out only then. */
export function Initials({ name }: { name: string }) {
  const { locale } = useUiSurroundings();
  return initials(name, locale);
}
