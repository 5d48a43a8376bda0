"""What all models of the cast are made with: shapes, paint, skeletons, motion and the GLB writer."""
