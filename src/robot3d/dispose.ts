import { ShaderMaterial, Texture, type Mesh, type Object3D } from 'three'

/**
 * Frees what the graphics card holds for an object. Whatever else draws the same parts loads them anew. The renderer
 * keeps the shaders of its own materials: there are few, and the next object needs them again.
 */
export function dispose(root: Object3D) {
  root.traverse((object) => {
    const { geometry, material } = object as Partial<Mesh>
    geometry?.dispose()
    for (const paint of [material ?? []].flat()) {
      for (const value of Object.values(paint)) if (value instanceof Texture) value.dispose()
      if (paint instanceof ShaderMaterial) paint.dispose()
    }
  })
  root.clear()
}
