import type { KitSection } from '#ui/kit/kitSection.ts';
import { Labelled } from '#ui/kit/Labelled.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { BrandMark } from './BrandMark.tsx';
import { brandAssets } from './brandAssets.ts';

const Brand = () => (
  <Labelled>
    <BrandMark />
    <BrandMark size={48} />
    <PageImage src={brandAssets.logo} alt="" width={48} />
    <PageImage src={brandAssets.emblem} alt="" width={48} />
    {brandAssets.name}
  </Labelled>
);

export const section: KitSection = { title: 'Brand', order: 408, Sample: Brand };
