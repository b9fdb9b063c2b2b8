import { cutSquare } from '#people/media/cutSquare.ts';
import { communityBrandingService } from './communityBrandingService.ts';

/** Photos are larger than an icon may be: then the middle of them becomes one. */
export async function fitIcon(file: File, cut: typeof cutSquare = cutSquare): Promise<File> {
  const verdict = communityBrandingService.validate(file, 'icon');
  const isLarge = !verdict.ok && verdict.error.code === 'BRANDING_ICON_TOO_LARGE' && file.size > 0;
  return (isLarge && (await cut(file))) || file;
}
