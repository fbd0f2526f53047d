// The map looks the same in every theme.

export const COLOURS = {
  ground: '#7f7f7f',
  oneWay: '#1D2129',
  twoWay: '#000',
  areaEdge: '#FAAD14',
  plate: '#ece8e89d',
  plateEdge: '#21252c71',
  laser: 'red',
  origin: '#ff0000',
  xAxis: '#F56C6C',
  yAxis: '#409EFF',
  base: '#1a5bc4',
  iconEdge: '#fff',
}

export const AREA_FILLS: Partial<Record<string, string>> = {
  OBSTACLE: 'rgba(245,63,63,0.8)',
  SLOW_DOWN: 'rgba(253,222,161,0.5)',
  INFLATE: '#ece8e882',
}

/** By a station's type: 20 px around (0, 0), pointing up, and slim enough to leave arrowheads in sight. */
export const STATION_ICONS: Partial<Record<string, { d: string; fill: string }>> = {
  ST: { d: 'M0-10 4.2-3.6A5.5 5.5 0 1 1-4.2-3.6Z', fill: '#0b7f9e' },
  CP: { d: 'M0-10 7-6V8H-7V-6ZM1.5-5-3.5 2H-.5L-1.5 6.5 3.5-.5H.5Z', fill: '#137543' },
}

export const NAME_SIZE = 14 // px
