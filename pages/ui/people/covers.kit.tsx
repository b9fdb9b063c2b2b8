import type { KitSection } from '#ui/kit/kitSection.ts';
import { picture } from '#ui/kit/samples.ts';
import { PlaceCover } from './PlaceCover.tsx';

const Covers = () => (
  <>
    <PlaceCover seed="aurora" picture={picture('desk')} fade />
    <div className="ui-kit-pair">
      {['aurora', 'pixel', 'neva', 'camp', 'rosa', 'orman'].map(seed => (
        <PlaceCover key={seed} seed={seed} height="low" />
      ))}
    </div>
  </>
);

export const section: KitSection = { title: 'Covers of places', order: 432, Sample: Covers };
