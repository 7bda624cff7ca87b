import { type Backend, startBackend } from '../server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());

const search = async (query: string, proximity: string) => {
  const path = `/geocoding/v5/mapbox.places/${encodeURIComponent(query)}.json`;
  const answer = await fetch(`${backend.url}${path}?access_token=&proximity=${proximity}`);
  return (await answer.json()).features as {
    place_name: string;
    geometry: { coordinates: number[] };
  }[];
};

const OKLAHOMA = '-98.67,36.8';

test.each([
  ['the nearest of that name', 'alva', OKLAHOMA, 'Alva, Oklahoma, United States'],
  [
    'one in the region that is named',
    'Denver, Penn',
    OKLAHOMA,
    'Denver, Pennsylvania, United States',
  ],
  ['a name without its accents', 'sao paulo', '-46.6,-23.5', 'São Paulo, São Paulo, Brazil'],
  ['one that only begins so', 'San Ang', OKLAHOMA, 'San Angelo, Texas, United States'],
])('the search finds %s', async (_, query, proximity, name) => {
  expect((await search(query, proximity))[0]?.place_name).toBe(name);
});

test('a place says where it is, longitude first; a text that names none finds nothing', async () => {
  const [alva] = await search('Alva', OKLAHOMA);
  expect(alva?.geometry.coordinates.map(Math.round)).toEqual([-99, 37]);
  for (const query of ['', ' ', 'x/y?z%', ',']) expect(await search(query, '')).toEqual([]);
});
