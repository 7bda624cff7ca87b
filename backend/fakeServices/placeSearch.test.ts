import { type Backend, startBackend } from '../server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());

const search = async (query: string, proximity: string) => {
  const path = `/geocoding/v5/mapbox.places/${encodeURIComponent(query)}.json`;
  const response = await fetch(`${backend.url}${path}?access_token=&proximity=${proximity}`);
  return (await response.json()).features as {
    place_name: string;
    geometry: { coordinates: number[] };
  }[];
};

const OKLAHOMA = '-98.67,36.8';

test.each([
  ['the nearest place with the same name', 'alva', OKLAHOMA, 'Alva, Oklahoma, United States'],
  ['a place in the given region', 'Denver, Penn', OKLAHOMA, 'Denver, Pennsylvania, United States'],
  [
    'a name with accents by a query without accents',
    'sao paulo',
    '-46.6,-23.5',
    'São Paulo, São Paulo, Brazil',
  ],
  ['a name that begins with the query', 'San Ang', OKLAHOMA, 'San Angelo, Texas, United States'],
])('the search finds %s', async (_, query, proximity, name) => {
  expect((await search(query, proximity))[0]?.place_name).toBe(name);
});

test('coordinates are longitude, latitude; a query without a match returns an empty list', async () => {
  const [alva] = await search('Alva', OKLAHOMA);
  expect(alva?.geometry.coordinates.map(Math.round)).toEqual([-99, 37]);
  for (const query of ['', ' ', 'x/y?z%', ',']) expect(await search(query, '')).toEqual([]);
});
