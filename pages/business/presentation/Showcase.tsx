import { PresentationSpotlight } from './public/PresentationSpotlight.tsx';
import type { ProductWays } from './public/productWays.ts';
import { Setups } from './public/Setups.tsx';
import type { ShownPresentation } from './showcaseService.ts';
import './Showcase.css';

/** What a business puts in front: single products with its own words, and setups of several. */
export const Showcase = ({ slides, scenes, products, ...ways }: ShownPresentation & ProductWays) => (
  <div className="business-showcase">
    {slides.length > 0 && <PresentationSpotlight {...ways} slides={slides} products={products} />}
    {scenes.length > 0 && <Setups scenes={scenes} products={products} onOpen={ways.onOpen} />}
  </div>
);
